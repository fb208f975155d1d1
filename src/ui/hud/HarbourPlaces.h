#pragma once
// Finds wharves and managers in the harbour, for the camera.
class GameObject;

struct HarbourPlaces {
    static GameObject* OfWharf(int id);  // null if it isn't visible
    static GameObject* OfManager(int id);
};
