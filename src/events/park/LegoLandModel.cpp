/*
 * Holds the rules of the park's event on top of the player's record, which UpdateInfo() must set
 * before most other methods can be used. Changes of a balance take a detour: the setter hands the
 * value to PlayerModel, which then calls BalanceChanged(), and that fires the signals. The setters
 * of the board's state write to the record directly and signal nothing. Rides and missions are
 * made from the tables and share their indices with the record.
 */
#include "events/park/LegoLandModel.h"

#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "core/SeafoodActionCaller.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "events/park/LegoLandSystem.h"
#include "missions/events/EventScheduler.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ILegoLand.h"
#include "shop/ShopModel.h"
#include "tutorial/TutorialModel.h"

LegoLandModel& LegoLandModel::Inst() { return Context::Of<LegoLandModel>(); }

// ---------------------------------------------------------------- service for other folders
namespace {
struct LegoLandService : ILegoLand {
    LegoLandModel& model = LegoLandModel::Inst();
    void BalanceChanged(ePropId kind, const BigInteger& before) override { model.BalanceChanged(kind, before); }
    BigInteger BuildingIncome() override { return model.GetAllIncome(); }
    void UnlockToken(int id) override { model.UnlockToken(model.GetTokenModel(id)); }
    std::vector<Ride> Rides() override {
        std::vector<Ride> rides;
        // The last value joins two conditions: the ride before it is open, and this one can be
        // unlocked now.
        for (const auto& ride : model.GetAllMachineModels()) rides.push_back({ride->Id(), ride->IsUnlock(), ride->CanBuild() && ride->CanUnlock()});
        return rides;
    }
    // all_of calls IsMaxLv through the pointers. It is also true for an empty list.
    bool IsFinished() override { return std::ranges::all_of(model.GetAllMachineModels(), &LegoLandMachineModel::IsMaxLv); }
    void Rebind(LegoLandInfo& record) override { model.UpdateInfo(record); }
};
// Joins the event to the scheduler at game start, when a record need not be there yet. This is why
// BalanceChanged(), Initial() and StoredEnd() accept a null info_.
const AtGameStart joins([] {
    SetService<ILegoLand>(&Context::Of<LegoLandService>());
    EventScheduler::Inst().Join(LegoLandModel::Inst());
    LegoLandSystem::Inst().Initial(LegoLandModel::Inst());
});
}  // namespace

void LegoLandModel::UpdateInfo(LegoLandInfo& legoLandInfo) {
    info_ = &legoLandInfo;
    // The record is matched with the tables before anything uses its lists, as MakeModels() reads
    // table rows by the record's indices.
    legoLandInfo.SyncWithTables();
    LegoLandTokens::UpdateInfo(legoLandInfo);
    InitializeMonsterData();
    // With an unchanged number of rides the objects stay, and so do pointers to them. The signal
    // comes last, so listeners find tokens, monsters and rides up to date.
    if (machines.size() != legoLandInfo.machines.size()) MakeModels();
    onInfoUpdate();
}

// Rides and missions find their records by index. So these objects stay in use when the player's record is replaced.
void LegoLandModel::MakeModels() {
    // Destroys the old rides, so pointers from GetMachineModel() must not be kept across this
    // call.
    machines.clear();
    for (size_t i = 0; i < info_->machines.size(); ++i) {
        // The same index picks the saved record and the table row, so both lists must have the
        // same order.
        machines.push_back(std::make_unique<LegoLandMachineModel>(i, DicStatic::m_legoMachineDatas()[i]));
        if (i > 0) machines[i]->SetPrevModel(machines[i - 1].get());
    }
    LegoLandMissions::Missions tasks;
    for (size_t i = 0; i < info_->missions.size(); ++i) {
        tasks.push_back(std::make_shared<LegoLandMissionModel>(i, DicStatic::m_legoMissionDatas()[i]));
        if (i > 0) tasks[i]->SetPrevModel(tasks[i - 1].get());
    }
    LegoLandMissions::Inst().Initial(std::move(tasks));
}

// ---------------------------------------------------------------- balances
BigInteger LegoLandModel::CurrentMoney() const { return NumberUtils::ParseBigInteger(info_->legoLandMoney); }
BigInteger LegoLandModel::TotalCumulativeMoney() const { return NumberUtils::ParseBigInteger(info_->totalCumulativeMoney); }
void LegoLandModel::SetMoney(const BigInteger& value) {
    if (value == CurrentMoney()) return;
    if (value.Sign() < 0) Log::Error("Wrong LegoLandMoney : {}", value.ToString());  // a negative balance is stored as 0
    // The record isn't written here, and onMoneyChanged fires only when BalanceChanged() comes
    // back.
    Player().SetLegoLandMoney(value, false);
}
int LegoLandModel::LegoBlock() const { return info_->legoBlock; }
int LegoLandModel::LegoBattery() const { return info_->legoBattery; }
int LegoLandModel::NumberOfThrows() const { return info_->numberOfThrows; }
void LegoLandModel::SetLegoBlock(int value) { Player().SetLegoLandBlocks(value, false); }
void LegoLandModel::SetLegoBattery(int value) { Player().SetLegoLandBattery(value, false); }
void LegoLandModel::SetNumberOfThrows(int value) { Player().SetLegoLandDice(value, false); }

void LegoLandModel::BalanceChanged(ePropId kind, const BigInteger& before) {
    if (!info_) return;
    if (kind == ePropId::LegoLandMoney) OnMoneyChanged(before, CurrentMoney());
    else if (kind == ePropId::LegoLandBlocks) onBlockChanged();
    else if (kind == ePropId::LegoLandDice) onThrowTimesChanged(NumberOfThrows());
}

// Received coins count for the missions and the pass, even bought ones; spent coins don't.
void LegoLandModel::OnMoneyChanged(const BigInteger& before, const BigInteger& now) {
    // From 500 to 800 the total grows by 300; from 800 back to 600 it stays, and only
    // onMoneyChanged fires.
    if (now > before) {
        SeafoodActionCaller::Instance().OnGetLegoLandCoin(now - before);
        // Written in invariant form, because the total is stored as text and parsed again at the
        // next access.
        info_->totalCumulativeMoney = NumberUtils::ToInvariantString(TotalCumulativeMoney() + now - before);
        onMoneyAdd(TotalCumulativeMoney());
    }
    onMoneyChanged(before, now);
}

// ---------------------------------------------------------------- board
int LegoLandModel::DicePlayTimes() const { return info_->dicePlayedTimes; }
void LegoLandModel::SetDicePlayTimes(int times) { info_->dicePlayedTimes = times; }
int LegoLandModel::CardPlayTimes() const { return info_->cardPlayedTimes; }
void LegoLandModel::SetCardPlayTimes(int times) { info_->cardPlayedTimes = times; }
int LegoLandModel::CurrentPlayerIndex() const { return info_->currentPlayerIndex; }
void LegoLandModel::SetCurrentPlayerIndex(int index) { info_->currentPlayerIndex = index; }
// A stored 0 reads as factor 1, so callers can multiply without a check.
int LegoLandModel::RewardMagnification() const { return std::max(info_->nextRewardsMagnification, 1); }
void LegoLandModel::SetNextRewardsMagnification(int magnification) { info_->nextRewardsMagnification = magnification; }
// Values outside the range are limited when read: 0 gives 1 and 5 gives 2.
int LegoLandModel::DiceMagnification() const { return std::clamp(info_->nextDiceMagnification, 1, 2); }
void LegoLandModel::SetNextDiceMagnification(int magnification) { info_->nextDiceMagnification = magnification; }
int LegoLandModel::GetRemainedArtilleryBullet() const { return info_->remainedArtilleryBullet; }
void LegoLandModel::SetRemainArtilleryBullet(int remained) { info_->remainedArtilleryBullet = remained; }
bool LegoLandModel::HasOpenChest() const { return info_->hasOpenChest; }
void LegoLandModel::SetOpenChest(bool isOpened) { info_->hasOpenChest = isOpened; }
bool LegoLandModel::HideTopBattlePass() const { return info_->hideTopBattlePass; }
void LegoLandModel::SetHideTopBattlePass(bool hides) { info_->hideTopBattlePass = hides; }

// ---------------------------------------------------------------- rides
LegoLandMachineModel* LegoLandModel::GetMachineModel(int id) const {
    // Searches by id, since ids need not match positions in the list.
    for (const auto& ride : machines)
        if (ride->Id() == id) return ride.get();
    return nullptr;
}

BigInteger LegoLandModel::GetAllIncome() const {
    BigInteger income;
    for (const auto& ride : machines) income += ride->GetCurrentIncome();
    return income;
}

// ---------------------------------------------------------------- monsters
void LegoLandModel::InitializeMonsterData() { monsters = {LegoMonsterData::GetNew(0, 2, 10), LegoMonsterData::GetNew(1, 3, 20), LegoMonsterData::GetNew(2, 5, 30)}; }
// A saved index outside the list picks the nearest monster. The list must be filled first, because
// an empty one leaves the clamp without a valid range.
const LegoMonsterData& LegoLandModel::CurrentBoss() const { return monsters.at(size_t(std::clamp(info_->currentBossIndex, 0, int(monsters.size()) - 1))); }
// The record counts hits, not health: the first monster has 2, so one hit leaves 1 and the second
// leaves 0.
int LegoLandModel::CurrentBossHealth() const { return std::max(CurrentBoss().Health - info_->currentBossHitTimes, 0); }

bool LegoLandModel::HitCurrentBossOnce() {
    ++info_->currentBossHitTimes;
    return CheckCurrentMonsterHealth();
}
bool LegoLandModel::CheckCurrentMonsterHealth() {
    if (CurrentBossHealth() > 0) return false;
    // Read before the index moves on, because CurrentBoss() then returns the next monster.
    int gems = CurrentBoss().MonsterRewardDiamonds;
    // This works because the MonsterId of each monster equals its position: after 0 comes 1, and
    // after 2 comes (2 + 1) % 3 = 0.
    info_->currentBossIndex = (CurrentBoss().MonsterId + 1) % int(monsters.size());
    // Hits beyond the monster's health are dropped, so the next one starts unhurt. The record is
    // complete before the gems are paid and the signal fires.
    info_->currentBossHitTimes = 0;
    LegoLandSystem::Inst().Win(ePropId::Gem, gems);
    onCurrentBossChanged(info_->currentBossIndex);
    return true;
}

// ---------------------------------------------------------------- days
int LegoLandModel::GetPriority() { return Const::LegoLandPriority; }
void LegoLandModel::OpenEvent() {
    DebugLog("LegoLand {}", EnumName(GetEventSystemState()));
    BaseEventsModel::OpenEvent();
}
void LegoLandModel::Initial() {
    if (info_) RestoreBoughtTokens();
}
void LegoLandModel::ResetForNextEvent() {
    info_->InitDefault();
    // The cleared record is the same object, but it still has to be matched with the tables, and
    // listeners must hear of the reset.
    UpdateInfo(*info_);
    // Has to follow the reset, which would otherwise clear the bought tokens again.
    RestoreBoughtTokens();
    ShopModel::Inst()->ResetActivityPack(GameType::LegoLand);
}
// The caller gets a reference it can write to, so a substitute string is needed while there is no
// record.
std::string& LegoLandModel::StoredEnd() { return info_ ? info_->eventEndTime : unstored_; }
TutorialFlag LegoLandModel::EntranceTutorial() const { return &TutorialInfo::hasFinishOpenLegoLandAdventureTutorial; }
