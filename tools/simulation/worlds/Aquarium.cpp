// A week in the aquarium.
#include "../EventWeek.h"

#include "data/records/PlayerInfo.h"
#include "data/tables/DicStatic.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/shared/BattlePass.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IAquarium.h"

namespace {
struct AquariumWeek : EventWeek {
    explicit AquariumWeek(Diary& diary) : EventWeek(diary, GameType::Aquarium, 12) {  // visitors a minute to each tank: two every ten seconds
        AtGameStart::RunAll();
        Service<IAquarium>().Rebind(DataStatic::player()->Info().aquariumInfo);
        System().OpenEvent();
    }
    static AquariumSystem& System() { return AquariumSystem::Inst(); }
    // One in six visitors of the last tank finds no free place there, and pays the tanks' average at the bowl in the middle.
    double VisitorIncome() override {
        const AquariumModel& aquarium = System().GetAquariumModel();
        double last = aquarium.GetAllAquariumBuildingModel().back()->GetCurrentIncome().ToDouble(), all = aquarium.TotalIncome().ToDouble();
        return last > 0 ? all - (last - aquarium.AverageIncome().ToDouble()) / 6 : all;
    }
    bool Roll() override {
        AquariumBoard& board = System().Board();
        if (!board.ValuedDicePlay()) return false;
        AquariumBoard::Landing landing = board.GetReward();
        OwedRewards::Pay(landing.owed);
        if (landing.field == MonopolyRewardTypes::Key) board.NextMap();
        board.SetPlaying(false);
        return true;
    }
    std::vector<EventMission*> OpenMissions() override { return AquariumSystem::GetTopMissionModels(); }
    std::vector<EventBuildingModel*> Buildings() override {
        std::vector<EventBuildingModel*> all;
        for (const auto& tank : System().GetAquariumModel().GetAllAquariumBuildingModel()) all.push_back(tank.get());
        return all;
    }
    double Worth(const EventBuildingModel& building) override {
        const GalleryData& row = DicStatic::Rows<GalleryData>().at(size_t(building.Id() - 1));
        bool isMissing = static_cast<const AquariumBuildingModel&>(building).MissingAnimal() != AquariumBiologicalTypes::None;
        return isMissing ? 0 : EventWeek::Worth(building, row.UpgradeCostValue, row.IncomeValue);
    }
};
}  // namespace

static const PlayedWorld aquarium("Aquarium", [](Diary& diary) { return AquariumWeek(diary).Play(); });
