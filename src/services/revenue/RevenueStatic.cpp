#include "services/revenue/RevenueStatic.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "framework/AppStatic.h"
#include "models/interfaces/IAnalytics.h"
#include "services/revenue/Reporters.h"

void RevenueStatic::Init() {
    auto& revenue = Context::Of<RevenueStatic>();
    revenue.isOver_ = false;
    revenue.AddEvent();
    EvtDispatcher::AfterSweep({&revenue, &RevenueStatic::AddEvent});
}

void RevenueStatic::OnDispose() {
    auto& revenue = Context::Of<RevenueStatic>();
    revenue.isOver_ = true;
    revenue.AddEvent();
}

void RevenueStatic::AddEvent() {
    EvtDispatcher::RemoveListener(Events::OnGameRevenue, {this, &RevenueStatic::OnGameRevenue});
    if (isOver_) return;
    EvtDispatcher::AddListener(Events::OnGameRevenue, {this, &RevenueStatic::OnGameRevenue});
}

// Calls `report`, and catches its errors, because a failed report must not affect the player. Errors are logged and sent to analytics.
template <class Report>
static void Guarded(const char* what, Report&& report) {
    try {
        report();
    } catch (const std::exception& e) {
        DebugLog("{} Error:{}", what, e.what());
        Json parameters = Json::Object();
        parameters.Set("error", std::string("e:") + e.what());
        Service<IAnalytics>().Event("GameRevenueReporterError", parameters);
    }
}

// [kind, ...]: RevenueKinds.h lists the others
void RevenueStatic::OnGameRevenue(const EventArgs& args) {
    auto ad = [&args] { return AdRevenue{*args.Get<std::shared_ptr<AdInfo>>(1), args.Get<std::string>(2), args.Get<bool>(3), args.GetOr<std::string>(4, "")}; };
    bool isAd = args.Get<eRevenueType>(0) == eRevenueType::AD;
    if (isAd && AppStatic().AdRevenueEventPersistence) Guarded("WqAdImpressionClone", [&] { Reporters::CloneOfAd(ad()); });
    Guarded("OnGameRevenue", [&] {
        if (isAd) {
            AdRevenue earned = ad();
            for (auto report : Reporters::ForAds()) report(earned);
        } else {
            auto purchase = args.Get<std::shared_ptr<PurchaseInfo>>(1);
            for (auto report : Reporters::ForPurchases()) report(*purchase);
        }
    });
}
