#pragma once
// Hearts above a monster of the theme park's board, one for each point of its full health. Lost hearts are grey.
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
