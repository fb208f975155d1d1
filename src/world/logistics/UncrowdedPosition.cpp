#include "world/logistics/UncrowdedPosition.h"

#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"

Vector3 UncrowdedPosition(const GameObject& crowd, const NavAgent& walker, const std::function<Vector3()>& any) {
    constexpr int Tries = 10;
    constexpr float Room = 1.6f;
    std::vector<NavAgent*> others = crowd.GetAllInChildren<NavAgent>();
    std::erase(others, &walker);
    Vector3 best(0);
    float most = -1;
    for (int i = 0; i < Tries && most < Room; ++i) {
        Vector3 place = any();
        float room = Room;
        for (const NavAgent* other : others) {
            Vector3 away = other->Destination() - place;
            room = std::min(room, glm::length(Vector2(away.x, away.z)));
        }
        if (room > most) {
            most = room;
            best = place;
        }
    }
    return best;
}

Vector3 PositionNear(Vector3 place) {
    constexpr float Farthest = 1.7f;
    Vector2 aside = Random::Shared().InsideUnitCircle() * Farthest;
    return place + Vector3(aside.x, 0, aside.y);
}
