#include "shop/ShopPanelSpecialGemCom.h"

#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/Texts.h"
#include "shop/VideoOffer.h"
#include "ui/pieces/ADBtnCom.h"

FIELDS_OF(ShopPanelSpecialGemCom, PanelView)

void ShopPanelSpecialGemCom::OnEnable() { RefreshData(); }

void ShopPanelSpecialGemCom::RefreshData() {
    Need<ADBtnCom>(Object(), "RewardBtn")->OnClickCB = {this, [] { VideoOffer::Gem().Watch(); }};
    ShowSteps();
    ShowButton();
    counting_.Stop();
    counting_ = Count();
}

Routine ShopPanelSpecialGemCom::Count() {
    for (int seen = VideoOffer::Gem().Today();;) {
        co_await RealSeconds{1};
        ShowButton();
        if (std::exchange(seen, VideoOffer::Gem().Today()) != seen) ShowSteps();  // at midnight, the count starts again
    }
}

void ShopPanelSpecialGemCom::ShowSteps() {
    constexpr Color Passed{0.337f, 0.769f, 0.227f, 1}, Ahead{0.878f, 0.812f, 0.659f, 1}, Taken{0.867f, 0.957f, 0.827f, 1}, Later{1, 1, 1, 0.5f};
    int seen = VideoOffer::Gem().Today();
    GameObject* steps = Need<GameObject>(Object(), "Bg/GemRoot");
    for (int i = 0; i < steps->ChildCount(); ++i) {
        GameObject* step = steps->Child(i);
        Need<Text>(step, "Count")->SetText(std::to_string(Const::FreeAdGemCount[size_t(i)]));
        Need<GameObject>(step, "claim")->SetActive(i < seen);
        Need<GameObject>(step, "Tile/Ring")->SetActive(i == seen);
        Need<Image>(step, "Tile")->SetColor(i < seen ? Taken : i == seen ? Color() : Later);
        Need<Image>(step, "Tile/gem")->SetSprite(fmt::format("Shop/FreeGem/free_dem_{}", i));
        Need<Image>(step, "Tile/gem")->SetAlpha(i > seen ? 0.6f : 1);
        Need<Image>(step, "line")->SetColor(i < seen ? Passed : Ahead);
        Need<GameObject>(step, "line")->SetActive(i + 1 < steps->ChildCount());
    }
}

void ShopPanelSpecialGemCom::ShowButton() {
    VideoOffer offer = VideoOffer::Gem();
    Need<Text>(Object(), "Bg/ResetTimeTxt")->SetText(VideoOffer::TextUntilTomorrow());
    auto* button = Need<ADBtnCom>(Object(), "RewardBtn");
    button->Object()->SetActive(offer.IsLeft());
    button->SetInteractable(offer.CanWatch());
    button->SetTitle(offer.CanWatch() ? Localized("ShopPanel_FREE") : TimeUtils::GetTimeStrExact(offer.SecondsLeft()));
}
