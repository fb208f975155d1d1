#include "world/presentation/BossHealthBubble.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"

FIELDS_OF(BossHealthBubble, BubbleCom)

void BossHealthBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    auto* boss = dynamic_cast<const BossHealthBubbleInfo*>(&info);
    if (!boss) return;
    Object()->SetActive(boss->MaxHealth > 0);
    GameObject* hearts = Need<GameObject>(Object(), "Hearts");
    for (int i = 0; i < hearts->ChildCount(); ++i) {
        hearts->Child(i)->SetActive(i < boss->MaxHealth);
        hearts->Child(i)->Get<Image>()->SetSprite(i < boss->CurrentHealth ? "theme_park/heart" : "theme_park/heart_lost");
    }
}
