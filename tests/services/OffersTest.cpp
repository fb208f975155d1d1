// Which offers with a video are available, and which of them the game opens.
#include "services/ads/ADRewardManager.h"

#include <gtest/gtest.h>

#include "core/TimeUtils.h"
#include "engine/Engine.h"
#include "models/DataStatic.h"
#include "models/interfaces/IShop.h"
#include "ui/pieces/OpenShop.h"

namespace {
struct ShopWithGifts : IShop, IShopPanel {
    bool hasNoad = false;
    FreeOffer box, gem;
    std::string opened;
    bool HasNoad() override { return hasNoad; }
    FreeOffer FreeBox() override { return box; }
    FreeOffer FreeGem() override { return gem; }
    void OpenUI(const std::string& shopId, const std::string&) override { opened = shopId; }
};
// Opening succeeds or fails as the test sets it in `opens`. Either way the type goes into `asked`,
// so a refused panel can be told apart from one that wasn't tried.
struct Panels : IOfferPanels {
    std::set<eADType> shown;
    std::vector<eADType> asked;
    bool opens = true;
    bool IsShown(eADType type) override { return shown.contains(type); }
    bool Open(eADType type) override {
        asked.push_back(type);
        return opens;
    }
};

struct OffersTest : testing::Test {
    Context context;
    ShopWithGifts shop;
    Panels panels;
    OffersTest() {
        // One object serves both shop interfaces, so a test can set the gifts and read the opened
        // shop in the same place.
        SetService<IShop>(&shop);
        SetService<IShopPanel>(&shop);
        SetService<IOfferPanels>(&panels);
    }
};
}  // namespace

TEST_F(OffersTest, GiveFreeCoinsAgainAfter30Seconds) {
    auto isReady = [] { return ADRewardManager::CanWatchAD(eADType::FreeMoney); };
    Engine::Run(1);
    EXPECT_TRUE(isReady()) << "the first free coins are available immediately";
    DataStatic::values().lastGerFreeMoneyTime = TimeUtils::GetGameTime();
    Engine::Run(29.8);
    EXPECT_FALSE(isReady());
    Engine::Run(0.3);
    EXPECT_TRUE(isReady());
    shop.hasNoad = true;
    EXPECT_FALSE(isReady()) << "players without ads wait longer";
    // The 30.1 seconds that were enough with ads are too few without them, but 90.1 seconds are
    // enough.
    Engine::Run(60);
    EXPECT_TRUE(isReady());
}

TEST_F(OffersTest, LimitTheShopsGiftsPerDayWithAPauseBetweenThem) {
    struct {
        int today;
        double secondsAgo;
        bool isReady;
    } const cases[] = {{0, 1, true}, {2, 100, false}, {2, 120, true}, {5, 7200, false}, {3, 3 * 86400.0, true}};
    for (const auto& c : cases) {
        shop.box = {TimeUtils::GetDateTime().AddSeconds(-c.secondsAgo), c.today, 120, 5};
        EXPECT_EQ(ADRewardManager::CanWatchAD(eADType::FreeBox), c.isReady) << c.today << " " << c.secondsAgo;
    }
}

TEST_F(OffersTest, LeadToTheFirstAvailableOffer) {
    DataStatic::values().lastGerFreeMoneyTime = 0.01f;  // the player just took free coins, so this offer isn't available
    shop.gem = {{}, 0, 300, 4};
    panels.shown = {eADType::Double, eADType::Helicopter};
    EXPECT_TRUE(ADRewardManager::GetADCanWatch("test"));
    panels.opens = false;
    EXPECT_FALSE(ADRewardManager::GetADCanWatch("test")) << "nothing opens if the first available offer has no panel";
    panels.shown = {eADType::Double};
    EXPECT_TRUE(ADRewardManager::GetADCanWatch("test"));
    EXPECT_EQ(shop.opened, "Gem2");
    // The first call opened the helicopter and the second was refused. The third went to the gem
    // shop, and Double wasn't asked although it was shown each time.
    EXPECT_EQ(panels.asked, (std::vector{eADType::Helicopter, eADType::Helicopter}));
    shop.gem.limit = 0;
    panels.shown.clear();
    EXPECT_FALSE(ADRewardManager::CheckAllADCanWatch());
}
