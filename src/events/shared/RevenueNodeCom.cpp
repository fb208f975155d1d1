// Shows on a button how long the world's income is still doubled. A tap on the button opens TownRevenueBuffPanel. The button needs an
// "IconImg", and a "Capsule" with a "CapsuleTxt" for the time. The template RevenueNode and some menu buttons use this component.
#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "events/shared/TownRevenueBuffPanel.h"
#include "shop/WorldOffers.h"
#include "ui/pieces/Wallet.h"

class RevenueNodeCom : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void Update() override;

private:
    void OnClickDoubleRevenueBtn();
    bool wasDoubled_ = false;
};
FIELDS_OF(RevenueNodeCom, Component)

void RevenueNodeCom::OnEnable() {
    auto* button = Need<Button>(Object());
    button->OnClick().Clear();
    button->OnClick().Add({this, &RevenueNodeCom::OnClickDoubleRevenueBtn});
    if (auto* icon = Need<Image>(Object(), "IconImg"); icon->SpriteName().empty()) icon->SetSprite(Wallet::OfWorld(AppStatic().GameType).picture);
}

void RevenueNodeCom::OnClickDoubleRevenueBtn() { TownRevenueBuffPanel::OpenUI(AppStatic().GameType); }

void RevenueNodeCom::Update() {
    GameType world = AppStatic().GameType;
    bool isDoubled = WorldOffers::GetRevenueBuff(world) > 1;
    Need<GameObject>(Object(), "Capsule")->SetActive(isDoubled);
    if (std::exchange(wasDoubled_, isDoubled) && !isDoubled) WorldOffers::NotifyRevenueChanged(world);
    if (isDoubled) Need<Text>(Object(), "Capsule/CapsuleTxt")->SetText(TimeUtils::GetTimeStrExact(WorldOffers::GetLastRevenueADTime(world).SecondsSince(TimeUtils::GetDateTime())));
}
