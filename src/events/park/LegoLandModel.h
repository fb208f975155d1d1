#pragma once
// The theme park's event: its window of days, its rides, tasks and figures, and the sea monsters that the cannon drives off. All of it
// stands over the player's record, which may be replaced at any time: UpdateInfo takes it up.
#include <memory>
#include <vector>

#include "core/Kinds.h"
#include "events/park/LegoLandMachineModel.h"
#include "events/park/LegoLandTokens.h"
#include "missions/events/EventWindow.h"

class EventTask;

struct LegoMonsterData {
    int MonsterId, Health, MonsterRewardDiamonds;
    const char* name;  // of its template
};

class LegoLandModel : public BaseEventsModel {
public:
    static LegoLandModel& Inst();
    LegoLandModel();
    void UpdateInfo(LegoLandInfo& record);
    LegoLandInfo& Info() const { return *info_; }
    Signal<> onInfoUpdate;              // there is another record
    Signal<ePropId> onBalanceChanged;   // coins, blocks, batteries or dice
    void BalanceChanged(ePropId kind, const BigInteger& before);

    LegoLandTokens tokens;
    const std::vector<std::unique_ptr<LegoLandMachineModel>>& GetAllMachineModels() const { return machines_; }
    LegoLandMachineModel* GetMachineModel(int id) const;
    BigInteger GetAllIncome() const;                   // what a guest of each ride pays
    static std::vector<EventTask*> GetTopMissionModels();
    void RollDice();                                   // one more throw for the tasks

    // ---- monsters
    static constexpr LegoMonsterData Monsters[] = {{0, 2, 10, "Carb"}, {1, 3, 20, "Puffer"}, {2, 5, 30, "Octopus"}};
    const LegoMonsterData& CurrentBoss() const;
    int CurrentBossHealth() const;
    int CheckCurrentMonsterHealth();  // the same for one that an older game left behind
    int HitCurrentBossOnce();  // the gems of one that is beaten, else 0; the next one comes

    // ---- its days
    int GetPriority() override;
    GameType GetGameType() const override { return GameType::LegoLand; }
    bool IsOpened() { return GetEventSystemState() == EventSystemState::Opened; }

protected:
    std::string& StoredEnd() override;
    bool TutorialInfo::*EntranceLesson() const override;

private:
    void MakeModels();
    LegoLandInfo* info_ = nullptr;
    std::vector<std::unique_ptr<LegoLandMachineModel>> machines_;
};
