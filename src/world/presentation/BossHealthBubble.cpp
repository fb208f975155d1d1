#include "world/presentation/BossHealthBubble.h"

#include "engine/data/Fields.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

FIELDS_OF(BossHealthBubble, BubbleCom, listAdapter)

namespace {
struct LegoBossHealthItem : BaseItemAdapter {
    void UpdateView(int index, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(index, param);
        gameObject()->Get<Image>()->SetSprite(param.Get<bool>() ? "theme_park/heart" : "theme_park/heart_lost");
    }
};
}  // namespace

void BossHealthBubble::Awake() {
    BubbleCom::Awake();
    listAdapter->SetItemType<LegoBossHealthItem>();
}

void BossHealthBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    if (auto* boss = dynamic_cast<const BossHealthBubbleInfo*>(&info)) UpdateBossHealth(*boss);
}

void BossHealthBubble::UpdateBossHealth(const BossHealthBubbleInfo& info) {
    Object()->SetActive(info.MaxHealth > 0);
    std::vector<bool> hearts;
    for (int i = 0; i < info.MaxHealth; ++i) hearts.push_back(i < info.CurrentHealth);
    listAdapter->SetData(hearts);
}
