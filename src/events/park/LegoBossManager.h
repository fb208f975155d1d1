#pragma once
// The sea monster on its island in the middle of the board, with the chest that it guards. It is hit, dies and is followed by the next one;
// how much each bears and pays is up to LegoLandModel.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "world/presentation/BossHealthBubble.h"

class Animator;
class LegoMonopolyBossCom;

class LegoBossManager : public Component {
    REFLECTED
public:
    void Initialize();
    // Each gives the seconds that it takes.
    float BossBorn();
    float Hit();
    float Death();  // the next one waits unseen then; LegoLandChangeBoss tells when it is there
    float PlayChestOpenAnimation();
    void StopChestOpenAnimation();
    void ShowHealth(bool isShown);  // its hearts would cover what some cameras show

private:
    void UpdateCurrentBossInfo();
    LegoMonopolyBossCom* MakeBoss(int id);
    void TakePlace(LegoMonopolyBossCom& boss, int id);
    Routine ChangeBoss(float after, Ref<LegoMonopolyBossCom> next, int id);
    Routine ShowHealthSoon();
    void OnClickChest();
    GameObject* Chest(int id) const;
    Ref<LegoMonopolyBossCom> _currentBoss;
    Ref<Animator> openChest_;
    int kind_ = 0;
    bool isHealthShown_ = true;
    BossHealthBubbleInfo _bossInfo;
    BubbleInfo _partBubbleInfo;
};
