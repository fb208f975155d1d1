#include "events/shared/RevenueNodeCom.h"

#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Routine.h"
#include "events/shared/TownRevenueBuffPanel.h"
#include "shop/WorldOffers.h"
#include "ui/pieces/Wallet.h"

FIELDS_OF(RevenueNodeCom, Component)

void RevenueNodeCom::OnEnable() {
    auto* button = Need<Button>(Object());
    button->OnClick().Clear();
    button->OnClick().Add({this, [] { TownRevenueBuffPanel::OpenUI(AppStatic().GameType); }});
    if (auto* icon = Need<Image>(Object(), "IconImg"); icon->SpriteName().empty()) icon->SetSprite(Wallet::OfWorld(AppStatic().GameType).picture);
    Tick();
}

Routine RevenueNodeCom::Tick() {
    for (;;) {
        RefreshDoubleRevenue();
        co_await RealSeconds(0.5f);
    }
}

double RevenueNodeCom::GetLastDoubleRevenueSec() const { return WorldOffers::GetLastRevenueADTime(AppStatic().GameType).SecondsSince(TimeUtils::GetDateTime()); }

void RevenueNodeCom::RefreshDoubleRevenue() {
    double left = GetLastDoubleRevenueSec();
    Need<GameObject>(Object(), "Capsule")->SetActive(left > 0.1);
    if (left > 0.1) Need<Text>(Object(), "Capsule/CapsuleTxt")->SetText(TimeUtils::GetTimeStrExact(left));
}
