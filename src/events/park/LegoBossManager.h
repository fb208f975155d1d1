#pragma once
// The sea monster on its island in the middle of the board, with the chest that it guards. It flinches, dies and is followed by the next one;
// how much each bears and pays is up to LegoLandModel.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "world/presentation/BossHealthBubble.h"

class ClipPlayer;

class LegoBossManager : public Component {
    LISTED
public:
    void Initialize();
    // Each gives the seconds that it takes.
    float Born();
    float Hit();
    float Death();
    void PlayChestOpenAnimation(bool isOpen);
    void UpdateCurrentBossInfo();  // the hearts
    void HideHealth();             // they would cover what the camera shows
    void Update() override;

private:
    void MakeBoss();
    void OnClickChest();
    std::string Clip(const char* what) const;
    float Play(const char* what);
    GameObject* Chest() const;
    Routine ShowHealthSoon();
    Ref<GameObject> boss_;
    int kind_ = 0;
    bool isAlive_ = false;
    TimeCounter idle_{8, 0};
    BossHealthBubbleInfo health_;
    BubbleInfo reward_;
};
