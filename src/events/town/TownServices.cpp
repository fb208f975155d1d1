// The town's services ITowns and ITownBuildings, which the rest of the game uses.
#include "data/records/TownInfo.h"
#include "events/town/TownModel.h"
#include "models/interfaces/ITowns.h"

namespace {
struct Towns : ITowns {
    static std::vector<std::unique_ptr<TownModel>>& All() { return TownModel::All(); }
    static TownModel& Current() { return TownModel::Current(); }

    bool HasTowns() override { return !All().empty(); }
    float GetBuff(size_t town, TownBuffType type, int id) override { return town < All().size() ? All()[town]->GetBuff(type, id) : ITowns::GetBuff(town, type, id); }
    Cycle CycleOf(int building) override {
        TownBuildingModel* house = Current().GetTownBuildingModel(building);
        return house ? Cycle{house->CurrentTimePercent(), house->IsAutoReward()} : Cycle();
    }
    BigInteger BuildingIncome(int building, bool isTaken) override {
        TownBuildingModel* house = Current().GetTownBuildingModel(building);
        return house ? house->GetCurrentIncome(isTaken) : 0;
    }
    void OnCenterUpgraded() override { All().at(0)->onTownLvChange(All()[0]->Lv()); }
    void OnPiecesAdded(int building) override {
        if (TownBuildingModel* house = All().at(0)->GetTownBuildingModel(building)) house->onPieceChanged();
    }
    Absence SignIn() override {
        Current().SignIn(true);
        return {OfflineReward(), Current().OfflineTimeTrueSecond()};
    }
    BigInteger OfflineReward() override { return Current().OfflineReward(); }
    void OnOfflineRewardPaid() override { Current().OnOfflineRewardPaid(); }
    void SignOut(bool isLeaving) override { Current().SignOut(isLeaving); }
    void Rebind(std::vector<TownInfo>& records) override {
        for (TownInfo& record : records) record.Sanitize();
        for (const auto& town : All()) town->Rebind();
    }
};

struct Buildings : ITownBuildings {
    bool CanUpgradeAny() override {
        return std::ranges::any_of(TownModel::Current().GetAllBuildingModels(), [](const auto& house) { return house->CanUpgrade(); });
    }
    BigInteger GetIncome(int town) override {
        for (const auto& one : TownModel::All())
            if (one->Id() == town) return one->GetCurrentIncome();
        return 0;
    }
};
}  // namespace

static const AtGameStart joins([] {
    SetService<ITowns>(&Context::Of<Towns>());
    SetService<ITownBuildings>(&Context::Of<Buildings>());
});
