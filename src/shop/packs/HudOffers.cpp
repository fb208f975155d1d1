#include "shop/packs/HudOffers.h"

#include "core/TimeUtils.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/ITutorials.h"
#include "services/AppUtils.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "shop/packs/GiftPacks.h"
#include "shop/store/IAPListenerCom.h"
#include "shop/packs/PackLadder.h"
#include "shop/packs/PopUpPackPanel.h"
#include "shop/packs/RecommendedPanel.h"
#include "shop/ShopModel.h"
#include "ui/management/PassingOffers.h"

using State = PassingOffer::State;
static int Chapter() { return DataStatic::player()->GetCurrentChapterUseIndex(); }
static int Stars() { return DataStatic::player()->GetCurrentNormalChapter()->GetStarNum(); }

namespace {
// One thing a day at a lower price. After a purchase it stays away for a while.
struct GiftBag : IPassingOffer {
    static constexpr double AwaySeconds = 30;
    const ShopItemInfo* Offer() {
        if (AppUtils::IsInHolidayPromotion() || !Ask<ITutorials>().HasFinishShopTutorial() || IAPListenerCom::Inst().SecondsSincePurchase() < AwaySeconds) return nullptr;
        if (Chapter() < 1 && Stars() < 3) return nullptr;
        DateTime today = TimeUtils::GetDateTime().Date();
        if (std::exchange(day, today) < today) AppStatic().isBuyDiscounted = false;
        return ShopModel::Inst()->DiscountedOffer();
    }
    PassingOffer Look() override {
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

PassingOffer LookOf(const GiftPack& pack) {
    if (!pack.IsOnSale()) return {};
    return {State::Open, pack.SecondsLeft(), pack.item->Discount(), fmt::format("Main/Chapter/chest_pack{}", pack.index)};
}

struct ChapterBag : IPassingOffer {
    PassingOffer Look() override {
        if (!GiftTimes::CanShowChapterPack(Chapter())) return {};
        GiftTimes::OpenChapterPack();
        return LookOf(GiftPack::Of(GameType::Normal, Chapter()));
    }
    void Open() override { ChapterGiftPanel::AddPanel(GameType::Normal, Chapter()); }
};

struct WeekendPack : IPassingOffer {
    PassingOffer Look() override {
        if ((Chapter() < 1 && Stars() < 2) || !GiftTimes::CanShowWeekendPack()) return {};
        return LookOf(GiftPack::Of(GameType::Normal, GiftTimes::WeekendPack()));
    }
    void Open() override { ChapterGiftPanel::AddPanel(GameType::Normal, GiftTimes::WeekendPack()); }
};

template <GameType world>
struct Ladder : IPassingOffer {
    PassingOffer Look() override {
        PackLadder ladder(world);
        bool isTooEarly = world == GameType::Christmas && Chapter() < 1;
        if (isTooEarly || !Ask<ITutorials>().HasFinishShopTutorial() || !ladder.IsOpen()) return {};
        return {State::Open, ladder.SecondsLeft()};
    }
    void Open() override { PopUpPackPanel::AddPanel(world); }
};
}  // namespace

void PlaceHudOffers() {
    PassingOffers::Place(ePassing::GiftBag, &Context::Of<GiftBag>());
    PassingOffers::Place(ePassing::ChapterBag, &Context::Of<ChapterBag>());
    PassingOffers::Place(ePassing::WeekendPack, &Context::Of<WeekendPack>());
    PassingOffers::Place(ePassing::DailyPopUpPack, &Context::Of<Ladder<GameType::Normal>>());
    PassingOffers::Place(ePassing::ChristmasPack, &Context::Of<Ladder<GameType::Christmas>>());
}
