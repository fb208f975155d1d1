#pragma once
// Hearts over a monster of the park's board: one for each hit that it bears, those that are lost are grey.
#include "models/BubbleInfo.h"
#include "world/presentation/BubbleCom.h"

struct BossHealthBubbleInfo : BubbleInfo {
    int MaxHealth = 0, CurrentHealth = 0;
};

class UGUIListAdapter;

class BossHealthBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;

private:
    void UpdateBossHealth(const BossHealthBubbleInfo& info);
    Ref<UGUIListAdapter> listAdapter;
};
