#include "events/park/LegoLandModel.h"

#include "core/NumberUtils.h"
#include "core/SeafoodActionCaller.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/park/LegoLandMissionModel.h"
#include "missions/events/EventScheduler.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/ILegoLand.h"
#include "tutorial/TutorialModel.h"

LegoLandModel& LegoLandModel::Inst() { return Context::Of<LegoLandModel>(); }

// ---------------------------------------------------------------- how others know it
namespace {
struct Park : ILegoLand {
    void BalanceChanged(ePropId kind, const BigInteger& before) override { LegoLandModel::Inst().BalanceChanged(kind, before); }
    BigInteger BuildingIncome() override { return LegoLandModel::Inst().GetAllIncome(); }
    void UnlockToken(int id) override { LegoLandModel::Inst().tokens.UnlockToken(LegoLandModel::Inst().tokens.GetTokenModel(id)); }
    std::vector<Ride> Rides() override {
        std::vector<Ride> rides;
        for (const auto& ride : LegoLandModel::Inst().GetAllMachineModels()) rides.push_back({ride->Id(), ride->IsUnlock(), ride->CanBuild() && ride->CanUnlock()});
        return rides;
    }
    void Rebind(LegoLandInfo& record) override { LegoLandModel::Inst().UpdateInfo(record); }
};
const JoinsGame park([] {
    Answer<ILegoLand>(&Context::Of<Park>());
    EventScheduler::Inst().Join(LegoLandModel::Inst());
});
}  // namespace

LegoLandModel::LegoLandModel() {
    SeafoodActionCaller& news = SeafoodActionCaller::Instance();
    auto tell = [this](MissionTargetType goal, const BigInteger& value, int building) {
        if (info_ && IsOpened()) LegoLandMissions::Inst().UpdateMissionByTargetType(goal, value, building);
    };
    news.OnLegoLandMachineUnlock.Add({this, [tell](int ride) {
                                          tell(MissionTargetType::UnlockBuilding, 1, ride);
                                          EvtDispatcher::Trigger(Events::OnLegoMachineUnlocked);
                                      }});
    news.OnLegoLandMachineUpgrade.Add({this, [tell](int ride) { tell(MissionTargetType::UpgradeBuilding, 1, ride); }});
    news.OnManagerLevelUp.Add({this, [tell](int, int) { tell(MissionTargetType::ManagerLevel, 1, 0); }});
    news.OnGetLegoLandCoin.Add({this, [tell](const BigInteger& coins) { tell(MissionTargetType::GetMoney, coins, 0); }});
}

void LegoLandModel::UpdateInfo(LegoLandInfo& record) {
    info_ = &record;
    record.FollowTables();
    tokens.UpdateInfo(record);
    if (machines_.size() != record.machines.size()) MakeModels();
    onInfoUpdate();
}

// They know their records by their places, so they stay when those are replaced.
void LegoLandModel::MakeModels() {
    machines_.clear();
    for (size_t i = 0; i < info_->machines.size(); ++i) {
        machines_.push_back(std::make_unique<LegoLandMachineModel>(i, DicStatic::m_legoMachineDatas()[i]));
        if (i > 0) machines_[i]->SetPrevModel(machines_[i - 1].get());
    }
    LegoLandMissions::Missions tasks;
    for (size_t i = 0; i < info_->missions.size(); ++i) {
        tasks.push_back(std::make_shared<LegoLandMissionModel>(i, DicStatic::m_legoMissionDatas()[i]));
        if (i > 0) tasks[i]->SetPrevModel(tasks[i - 1].get());
    }
    LegoLandMissions::Inst().Initial(std::move(tasks));
}

// ---------------------------------------------------------------- balances
// What was earned counts for the pass and the tasks; what is spent doesn't.
void LegoLandModel::BalanceChanged(ePropId kind, const BigInteger& before) {
    if (!info_) return;
    BigInteger gain = kind == ePropId::LegoLandMoney ? NumberUtils::ParseBigInteger(info_->legoLandMoney) - before : BigInteger(0);
    if (gain.Sign() > 0) {
        info_->totalCumulativeMoney = NumberUtils::ToInvariantString(NumberUtils::ParseBigInteger(info_->totalCumulativeMoney) + gain);
        SeafoodActionCaller::Instance().OnGetLegoLandCoin(gain);
    }
    onBalanceChanged(kind);
}

// ---------------------------------------------------------------- rides and tasks
LegoLandMachineModel* LegoLandModel::GetMachineModel(int id) const {
    for (const auto& ride : machines_)
        if (ride->Id() == id) return ride.get();
    return nullptr;
}

BigInteger LegoLandModel::GetAllIncome() const {
    BigInteger income;
    for (const auto& ride : machines_) income += ride->GetCurrentIncome();
    return income;
}

std::vector<EventTask*> LegoLandModel::GetTopMissionModels() { return EventTask::Top(LegoLandMissions::Inst().GetAllMissions()); }

void LegoLandModel::RollDice() {
    if (IsOpened()) LegoLandMissions::Inst().UpdateMissionByTargetType(MissionTargetType::UseDice, 1);
}

// ---------------------------------------------------------------- monsters
const LegoMonsterData& LegoLandModel::CurrentBoss() const { return Monsters[size_t(std::clamp(info_->currentBossIndex, 0, int(std::size(Monsters)) - 1))]; }
int LegoLandModel::CurrentBossHealth() const { return std::max(CurrentBoss().Health - info_->currentBossHitTimes, 0); }

int LegoLandModel::HitCurrentBossOnce() {
    ++info_->currentBossHitTimes;
    return CheckCurrentMonsterHealth();
}

int LegoLandModel::CheckCurrentMonsterHealth() {
    if (CurrentBossHealth() > 0) return 0;
    int gems = CurrentBoss().MonsterRewardDiamonds;
    info_->currentBossIndex = (CurrentBoss().MonsterId + 1) % int(std::size(Monsters));
    info_->currentBossHitTimes = 0;
    return gems;
}

// ---------------------------------------------------------------- its days
int LegoLandModel::GetPriority() { return Const::LegoLandPriority; }
std::string& LegoLandModel::StoredEnd() {
    static std::string none;
    return info_ ? info_->eventEndTime : none;
}
bool TutorialInfo::*LegoLandModel::EntranceLesson() const { return &TutorialInfo::hasFinishOpenLegoLandAdventureTutorial; }
