// The economy tool reckons what the market brings; here it really sells, and must bring the same.
#include "../../tools/player/GrownChapter.h"
#include "../../tools/simulation/Trade.h"
#include "../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/scene/Scene.h"
#include "ui/pieces/EVipType.h"
#include "world/market/ResidentCom.h"
#include "world/presentation/BubbleRequests.h"
#include "models/PlayerRecordModel.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"

class TradeTest : public GameTest, public testing::WithParamInterface<std::pair<int, int>> {};

TEST_P(TradeTest, SellsWhatTheToolReckons) {
    auto [chapter, level] = GetParam();
    Start();
    RunUntil([] { return InHarbour(); }, 10);
    PlayerModel& player = *DataStatic::player();
    while (player.GetCurrentChapterUseIndex() < chapter) player.ChangeChapter();
    GrowChapter(level, true);
    MarketModel& market = *player.GetMarketModel();
    if (const char* lv = getenv("LV")) { player.GetManagerAt(eManagerType::MarketCarry, 0)->SetLv(atoi(lv)); if (!atoi(lv)) player.GetManagerAt(eManagerType::MarketCarry, 0)->SetUsedCardNum(0); EvtDispatcher::Trigger(Events::OnManagerLvChange, {player.GetManagerAt(eManagerType::MarketCarry, 0)}); }
    BigInteger earned;
    auto play = [&](int minutes) {
        for (int second = 0; second < minutes * 60; ++second) {
            Engine::Run(1);
            for (auto* belt : Scenes::FindAll<MainConveyorBeltCom>())
                if (BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(belt->BeltId() - 1))->CurrentTime() < 50) belt->OnClick();
            if (market.GetMoneySelected() < 5) continue;
            earned += market.GetRewardMoney();
            int bundles = market.GetMoneySelected();
            market.SetMoneySelected(0);
            market.SetReawrdMoney(0);
            EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::MarketCash, bundles});
        }
    };
    play(5);  // until its shelves are full
    earned = -market.GetRewardMoney();
    constexpr int Minutes = 20;
    Tracked ear;
    int arrive = 0, wish = 0, no = 0, full = 0;
    EvtDispatcher::AddListener(Events::OnResidentArriveMarket, {&ear, [&](const EventArgs& a) { arrive += a.Get<ResidentCom*>(0)->Goal() == HouseType::Market; }}, false);
    EvtDispatcher::AddListener(Events::OnAddResidentTopBubble, {&ear, [&](const EventArgs& a) { auto* w = dynamic_cast<ResidentBubbleInfo*>(a.Get<BubbleInfo*>(0)); if (!w || w->fishCount) return; if (w->bubbleType < 0) ++full; else if (w->falseIcon) ++no; else ++wish; }}, false);
    int sold0 = DataStatic::playerRecord()->Info().selledFoodNum;
    play(Minutes);
    earned += market.GetRewardMoney();
    Workshop workshop;
    Trade trade(workshop);
    trade.Look();
    double ratio = earned.ToDouble() / Minutes / trade.Income();
    setenv("TRADE","1",1); trade.Look();
    { int out = 0; for (int k : market.GetoutsideCasesHeap()) out += k; printf("lv %s speed %g cap %d porter %d outside %d inside %d/%d\n", getenv("LV"), player.GetMarketCarrySpeedByManager(), player.GetMarketCarryCapacityByManager(), player.GetMarketWorkerCapacityByManager(), out, market.GetCurrentInsideRemainingCount(), player.GetMarketModelByType(MarketUpgrade::Capacity)->GetCurrentCapacity()); }
    printf("arrive %.2f wish %.2f no %.2f full %.2f brought %.2f\n", arrive/20., wish/20., no/20., full/20., (DataStatic::playerRecord()->Info().selledFoodNum-sold0)/20.); for (int r=0;r<std::min(chapter,3);++r) printf("price %d %g\n", r, player.GetCasesPerIncomeByRoomId(r).ToDouble()); printf("earned/min %g reckoned %g\n", earned.ToDouble()/20, trade.Income());
    printf("RATIO %d %d %f\n", chapter, level, ratio);
    EXPECT_NEAR(ratio, 1, 0.25);
}
INSTANTIATE_TEST_SUITE_P(All, TradeTest, testing::Values(std::pair(1, 1), std::pair(1, 20), std::pair(2, 10), std::pair(3, 10), std::pair(6, 50)));
