#pragma once
// The market. Forklifts set crates down in its yard, a porter carries them to the shelves of their line, the lines sell them, and the heap
// of money at the cashier grows until the player takes it.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "world/logistics/MarketSupplyCom.h"
#include "world/market/MarketLineCom.h"

class ClickObjCom;
class EventArgs;
class GridLayoutGroup3DCom;
class PorterCom;
class WorldText;

class MarketMainCom : public Component, public ICrateYard {
    REFLECTED
public:
    void Init(MarketModel& model);  // call it once, when the market is built

    int GetOutsideRemainingCapcity() const override;
    int FreeSlotsFor(SeafoodType seafood) const override;
    void Unload(SeafoodType seafood, int count, const WorldPose& from) override;  // crates without space are lost
    int GetInsideRemainingCapcity() const;
    const std::vector<MarketLineCom*>& Lines() const { return lines_; }
    ClickObjCom* GetMoneyClickObjCom() const { return cashSpot_.Get(); }
    ClickObjCom* GetCapacityObjCom() const { return storeSpot_.Get(); }
    int GetCurrentMoney() const;  // bundles on the heap of money
    // The worker whom a manager of this type replaces: a clerk, or the market's porter. Null for other types.
    WorkerBaseCom* GetManagerPeopleCom(eManagerType type, int positionId) const;

private:
    void HireStaff();
    void ShowStaff();
    void InitTaps();
    void InitShowBox();
    void UpdateShowBox();
    void ShowStock();
    void OnMarketLvUp();
    void TrySendPorter();
    CrateClaim NextLoad();
    MarketLineCom* LineOf(SeafoodType seafood) const;
    void AskForSpace(bool on);
    void Deliver(const CarryTrip::Delivery& goods);
    void OnResidentArriveMarket(const EventArgs& args);
    void OnSale(const MarketLineCom::Sale& sale);
    Routine PayAtTill(Ref<ResidentCom> guest);
    void ShowCash(int bundles, const WorldPose* from = nullptr);
    void OnADFinish(const EventArgs& args);
    void OpenCash();

    Ref<GameObject> linesRoot_, porterPlace_, yardPoint_, cashierPlace_, cashierPoint_, boxSets_, gleam_, exclaim_;
    Ref<CrateStackCom> yard_;
    Ref<GridLayoutGroup3DCom> cash_;
    Ref<ClickObjCom> storeSpot_, cashSpot_;
    Ref<WorldText> stock_;
    Ref<MarketModel> model_;
    Ref<PorterCom> porter_;
    Ref<WorkerBaseCom> cashier_;
    std::vector<MarketLineCom*> lines_;
    std::vector<Ref<CasesCom>> shown_;       // one crate of each seafood
    std::vector<Ref<GameObject>> soldOut_;   // the signs that are shown in place of missing crates
    ResidentBubbleInfo full_;
    DialogBubbleInfo lacksSpace_;
    size_t next_ = 0, payer_ = 0;  // next_: next customer's line; payer_: next payer's place at the cashier
};
