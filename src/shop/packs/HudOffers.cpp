#include "shop/packs/HudOffers.h"

#include "core/TimeUtils.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "services/AppUtils.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "shop/packs/GiftPacks.h"
#include "shop/store/IAPListenerCom.h"
#include "shop/packs/PackLadder.h"
#include "shop/packs/PopUpPackPanel.h"
#include "shop/packs/RecommendedPanel.h"
#include "shop/ShopModel.h"
#include "ui/management/TimedOffers.h"

using State = TimedOffer::State;
static int Chapter() { return DataStatic::player()->GetCurrentChapterUseIndex(); }
static int Stars() { return DataStatic::player()->GetCurrentNormalChapter()->GetStarNum(); }

namespace {
// The current discounted offer. It is hidden for AwaySeconds after each purchase.
struct GiftBag : ITimedOffer {
    static constexpr double AwaySeconds = 30;
    const ShopItemInfo* Offer() {
        if (AppUtils::IsInHolidayPromotion() || !Service<ITutorials>().HasFinishShopTutorial() || IAPListenerCom::Inst().SecondsSincePurchase() < AwaySeconds) return nullptr;
        if (Chapter() < 1 && Stars() < 3) return nullptr;
        DateTime today = TimeUtils::GetDateTime().Date();
        if (std::exchange(day, today) < today) AppStatic().isBuyDiscounted = false;
        return ShopModel::Inst()->DiscountedOffer();
    }
    TimedOffer GetOffer() override {
        const ShopItemInfo* item = Offer();
        if (!item) return {};
        bool isBag = item->ShopItemType() == ShopItemType::GiftBag;
        return {State::Open, item->GetRefreshTime(), item->Discount(), isBag ? item->IconUrl() : fmt::format("MainPanelAtlas/{}", EnumName(item->ShopItemType()))};
    }
    void Open() override {
        if (const ShopItemInfo* item = Offer()) RecommendedPanel::OpenByShopInfo(*item, true);
    }
    DateTime day;
};

TimedOffer LookOf(const GiftPack& pack) {
    if (!pack.IsOnSale()) return {};
    return {State::Open, pack.SecondsLeft(), pack.item->Discount(), fmt::format("Main/Chapter/chest_pack{}", pack.index)};
}

struct ChapterBag : ITimedOffer {
    TimedOffer GetOffer() override {
        if (!GiftTimes::CanShowChapterPack(Chapter())) return {};
        GiftTimes::OpenChapterPack();
        return LookOf(GiftPack::Of(GameType::Normal, Chapter()));
    }
    void Open() override { ChapterGiftPanel::AddPanel(GameType::Normal, Chapter()); }
};

struct WeekendPack : ITimedOffer {
    TimedOffer GetOffer() override {
        if ((Chapter() < 1 && Stars() < 2) || !GiftTimes::CanShowWeekendPack()) return {};
        return LookOf(GiftPack::Of(GameType::Normal, GiftTimes::WeekendPack()));
    }
    void Open() override { ChapterGiftPanel::AddPanel(GameType::Normal, GiftTimes::WeekendPack()); }
};

template <GameType world>
struct Ladder : ITimedOffer {
    TimedOffer GetOffer() override {
        PackLadder ladder(world);
        bool isTooEarly = world == GameType::Christmas && Chapter() < 1;
        if (isTooEarly || !Service<ITutorials>().HasFinishShopTutorial() || !ladder.IsOpen()) return {};
        return {State::Open, ladder.SecondsLeft()};
    }
    void Open() override { PopUpPackPanel::AddPanel(world); }
};
}  // namespace

void PlaceHudOffers() {
    TimedOffers::Place(eTimedOffer::GiftBag, &Context::Of<GiftBag>());
    TimedOffers::Place(eTimedOffer::ChapterBag, &Context::Of<ChapterBag>());
    TimedOffers::Place(eTimedOffer::WeekendPack, &Context::Of<WeekendPack>());
    TimedOffers::Place(eTimedOffer::DailyPopUpPack, &Context::Of<Ladder<GameType::Normal>>());
    TimedOffers::Place(eTimedOffer::ChristmasPack, &Context::Of<Ladder<GameType::Christmas>>());
}
