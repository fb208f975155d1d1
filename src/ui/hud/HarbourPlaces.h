#pragma once
// Where the harbour shows a wharf, and where each of its managers works.
class GameObject;

struct HarbourPlaces {
    static GameObject* OfWharf(int id);  // none: it can't be seen
    static GameObject* OfManager(int id);
};
