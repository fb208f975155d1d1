#pragma once
// The root of the aquarium: its halls, its dice board, and the music of what the player looks at.
#include "world/WorldRoot.h"

class AquariumManager;
class MonopolyManager;
class WorldCamera;

class AquariumInitCom : public WorldRoot {
    LISTED
protected:
    void Build() override;
    std::string Music() const override;

private:
    void OnAquariumStateChange();
    Ref<WorldCamera> aquariumMainCamera;
    Ref<MonopolyManager> monopoly;
    Ref<AquariumManager> aquarium;
};
