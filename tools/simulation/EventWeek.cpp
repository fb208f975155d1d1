#include "EventWeek.h"
#include "SavedGames.h"

#include "core/NumberUtils.h"
#include "engine/time/Clock.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventBuildingModel.h"
#include "events/shared/EventTask.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "ui/pieces/Wallet.h"

using Kind = Entry::Kind;
static constexpr double Minute = 60;
static PlayerModel& Player() { return *DataStatic::player(); }

EventWeek::EventWeek(Diary& diary, GameType world, double guestsPerMinute) : diary_(diary), world_(world), guestsPerMinute_(guestsPerMinute) {
    AppStatic().GameType = world;
    AppStatic().OpenSailingAdventureIndex = 0;
}

std::vector<Measure> EventWeek::Play() {
    for (const Visit& visit : ThreeVisitsADay(7)) {
        ComeBack(visit.at - clock_);
        while (clock_ < visit.at + visit.seconds) Pass(Act());
        SavedGames::KeepDay(clock_);
        idle_ = 0;
    }
    return {
        ReachedOnDay("last building", lastBuilding_, 4, 6),
        ReachedOnDay("last task", lastTask_, 5, 7),
        {"waiting", fmt::format("at most {:.0f} s of a visit with nothing to buy, before the last building and task", longestIdle_), "2 minutes", longestIdle_ <= 2 * Minute},
    };
}

void EventWeek::Note(Kind kind, std::string what) {
    Entry& entry = diary_.emplace_back();
    entry.kind = kind, entry.played = played_, entry.clock = clock_, entry.waited = idle_, entry.what = std::move(what);
    entry.income = Income();
}

// ---------------------------------------------------------------- time
void EventWeek::ComeBack(double away) {
    if (away <= 0) return;
    clock_ += away;
    Clock::PushCalendar(away);
    if (Income() > 0) Wallet::OfWorld(world_).Add(OfflineTimeCounter::Earned(world_, OfflineTimeCounter::Cap(int(away / Minute))), false);
    Note(Kind::Visit, "comes back");
}

void EventWeek::Pass(double seconds) {
    clock_ += seconds, played_ += seconds;
    Clock::PushCalendar(seconds);
    due_ += Income() * seconds / Minute;
    double whole = std::floor(due_);
    due_ -= whole;
    if (whole > 0) Wallet::OfWorld(world_).Add(BigInteger(whole), false);
}

// ---------------------------------------------------------------- what he does, and how long it takes
double EventWeek::Act() {
    constexpr double Tap = 0.3, Walk = 8;
    Claim();
    if (Throw()) return Walk;
    if (Buy()) {
        idle_ = 0;
        return Tap;
    }
    idle_ = canBuy_ ? 0 : idle_ + 1;  // saving is no waiting
    if (!lastBuilding_ || !lastTask_) longestIdle_ = std::max(longestIdle_, idle_);
    return 1;
}

void EventWeek::Claim() {
    for (ManagerModel* manager : Player().GetManagerByGameType(world_))
        for (int level = -1; level != manager->GetLv();) {
            level = manager->GetLv();
            Player().ManagerLevelUp(manager);
        }
    for (EventTask* task : Tasks())
        if (task->CanGetReward()) {
            task->OnFinishMission();
            Note(Kind::Star, fmt::format("task {}", task->GetId()));
        }
    if (Tasks().empty() && !lastTask_) lastTask_ = clock_;
    for (const auto& level : Pass().GetAllPass()) Pass().GetReward(*level, false);
}

static bool CanPay(const EventBuildingModel& building) { return Wallet::Of(building.CostKind()).Has(building.GetCurrentLvUpCost()); }

// The next building first; then what pays back soonest, unless the next building would be there sooner.
bool EventWeek::Buy() {
    double saved = 0, most = 0;  // minutes until the next building; how much a coin adds to the income
    EventBuildingModel* best = nullptr;
    canBuy_ = false;
    for (EventBuildingModel* building : Buildings()) {
        if (!building->IsUnlock()) {
            if (building->CanUnlock()) {
                building->OnClickBuild();
                Note(Kind::Machine, building->BuildingName());
                if (std::ranges::all_of(Buildings(), &EventBuildingModel::IsUnlock)) lastBuilding_ = clock_;
                return true;
            }
            if (saved == 0 && building->GetExtraBoolInfo()) saved = (building->GetUnlockCost() - Wallet::OfWorld(world_).Amount()).ToDouble() / std::max(Income(), 1e-9);
            continue;
        }
        double worth = building->IsMaxLv() ? 0 : Worth(*building);
        if (worth > 0) canBuy_ |= CanPay(*building);
        if (worth > most) best = building, most = worth;
    }
    if (EventBuildingModel* wanted = AskedFor()) best = wanted, saved = 0;
    bool saves = best && saved > 0 && saved < 1 / (most * guestsPerMinute_);
    if (saves || (best && !CanPay(*best))) best = nullptr;
    if (!best) best = Other(canBuy_);
    if (!best) return false;
    Wallet::Of(best->CostKind()).Pay(best->GetCurrentLvUpCost());
    best->SetLv(best->Lv() + 1);
    Note(Kind::Level, fmt::format("{} {}", best->BuildingName(), best->Lv()));
    return true;
}

// What a task wants is bought along the way, where it costs next to nothing.
EventBuildingModel* EventWeek::AskedFor() {
    for (EventTask* task : Tasks())
        for (EventBuildingModel* building : Buildings()) {
            bool isAsked = task->GetMissionTargetType() == MissionTargetType::UpgradeBuilding && task->BuildingId() == building->Id() && !task->CanGetReward();
            if (isAsked && building->IsUnlock() && Worth(*building) > 0 && Wallet::Of(building->CostKind()).Has(building->GetCurrentLvUpCost() * 50)) return building;
        }
    return nullptr;
}

double EventWeek::Worth(const EventBuildingModel& building, double priceGrowth, double incomeGrowth) {
    double price = building.GetCurrentLvUpCost().ToDouble(), income = building.GetCurrentIncome().ToDouble(), most = 0;
    for (int levels : {1, building.GetNextIncomeJumpLv() - building.Lv()}) {
        if (levels < 1) continue;
        double leap = levels > 1 || building.IsNextEvolve() ? building.GetNextIncomeJumpValue() / building.GetCurrentIncomeJumpValue() : 1;
        double all = price * (std::pow(priceGrowth, levels) - 1) / (priceGrowth - 1);
        most = std::max(most, income * (std::pow(incomeGrowth, levels) * leap - 1) / all);
    }
    return most;
}
