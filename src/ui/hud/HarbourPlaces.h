#pragma once
// Finds wharves and managers in the harbour, for the camera.
class GameObject;

struct HarbourPlaces {
    static GameObject* OfWharf(int id);  // null if the wharf isn't in the scene
    static GameObject* OfManager(int id);
};
