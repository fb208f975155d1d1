#pragma once
// The sea monster in the middle of the board, and the chest that it guards. After a monster has died, the next one follows. LegoLandModel
// knows how many hits each can take and what it pays.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "world/presentation/BossHealthBubble.h"

class Animator;
class LegoMonopolyBossCom;

class LegoBossManager : public Component {
    REFLECTED
public:
    void Initialize();
    // The returned numbers are the lengths of the animations in seconds; for Death(), this includes the next monster's BossBorn().
    // AppStatic().LegoLandChangeBoss turns true when the next monster is in position.
    float BossBorn();
    float Hit();
    float Death();  // the next monster stays hidden until BossBorn()
    float PlayChestOpenAnimation();
    void StopChestOpenAnimation();
    void ShowHealth(bool isShown);  // shows or hides the hearts above the monster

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
