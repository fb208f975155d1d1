// A week in the theme park: he throws every die at once, claims what is ready, opens the next ride as soon as he can, and raises the others.
#include "../PlayedWorld.h"
#include "../SavedGames.h"

#include "core/NumberUtils.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/time/Clock.h"
#include "events/park/LegoLandMissionModel.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandPass.h"
#include "events/park/LegoLandSystem.h"
#include "models/DataStatic.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "models/neighbours/ILegoLand.h"
#include "models/neighbours/IPanels.h"
#include "shop/chests/ChestContents.h"
#include "ui/pieces/Wallet.h"

namespace {
using Kind = Entry::Kind;
constexpr double Minute = 60, Day = 86400;
constexpr double Tap = 0.3, Throw = 8;      // seconds that a purchase and a walk of the piece take
constexpr double GuestsPerMinute = 6;       // at each ride: two every 20 s

struct Packs : IPanels {
    void OpenChest(ChestType type) override { ChestReward::Open(type); }
};

class Week {
public:
    explicit Week(Diary& diary) : diary_(diary) {
        Answer<IPanels>(&packs_);
        AppStatic().GameType = GameType::LegoLand;
        AppStatic().OpenSailingAdventureIndex = 0;
        for (JoinsGame::Step join : JoinsGame::All()) join();
        Ask<ILegoLand>().Rebind(Player().Info().legoLandInfo);
        Park().OpenEvent();
        gems_ = Player().GetGem();
    }

    std::vector<Measure> Play() {
        for (const Visit& visit : ThreeVisitsADay(7)) {
            ComeBack(visit.at - clock_);
            while (clock_ < visit.at + visit.seconds) Pass(Act());
            SavedGames::KeepDay(clock_);
            idle_ = 0;
        }
        int tasks = 0;
        for (const auto& task : LegoLandMissions::Inst().GetAllMissions()) tasks += task->IsFinish();
        return {
            Reached("last ride", lastRide_, 3, 6),
            Reached("last task", lastTask_, 4, 7),
            {"waiting", fmt::format("at most {:.0f} s of a visit with nothing to buy, before the last ride and task", longestIdle_), "2 minutes", longestIdle_ <= 2 * Minute},
            {"gems", fmt::format("{} in {} throws, {} tasks, pass level {}", Player().GetGem() - gems_, Info().dicePlayedTimes, tasks, Context::Of<LegoLandPass>().PassLv()), "at most 200",
             Player().GetGem() - gems_ <= 200},
        };
    }

private:
    static PlayerModel& Player() { return *DataStatic::player(); }
    static LegoLandModel& Park() { return LegoLandModel::Inst(); }
    static LegoLandInfo& Info() { return Park().Info(); }
    static Measure Reached(const char* name, double at, int after, int before) {
        double day = at / Day;
        return {name, at > 0 ? fmt::format("on day {}", int(day) + 1) : "never", fmt::format("day {} to {}", after + 1, before), at > 0 && day >= after && day < before};
    }

    void Note(Kind kind, std::string what) {
        Entry& entry = diary_.emplace_back();
        entry.kind = kind, entry.played = played_, entry.clock = clock_, entry.waited = idle_, entry.what = std::move(what);
        entry.income = Income();
    }

    void ComeBack(double away) {
        if (away <= 0) return;
        clock_ += away;
        Clock::PushCalendar(away);
        if (!Park().GetAllIncome().IsZero()) {
            BigInteger tenth = NumberUtils::MultiFloat(Player().GetAllLegoBuildingIncomePer(), float(OfflineTimeCounter::Cap(int(away / Minute))) * 0.1f);
            Player().SetLegoLandMoney(Player().GetLegoLandMoney() + std::max(BigInteger(100), tenth), false);
        }
        Note(Kind::Visit, "comes back");
    }

    void Pass(double seconds) {
        clock_ += seconds, played_ += seconds;
        Clock::PushCalendar(seconds);
        due_ += Income() * seconds / Minute;
        BigInteger paid(std::floor(due_));
        due_ -= std::floor(due_);
        if (!paid.IsZero()) Player().SetLegoLandMoney(Player().GetLegoLandMoney() + paid, false);
    }

    // How long it takes.
    double Act() {
        Claim();
        if (LegoLandSystem::Inst().Play()) {
            LegoLandSystem::Inst().Settle();
            return Throw;
        }
        if (Buy()) {
            idle_ = 0;
            return Tap;
        }
        idle_ = canBuy_ ? 0 : idle_ + 1;
        if (!lastRide_ || !lastTask_) longestIdle_ = std::max(longestIdle_, idle_);
        return 1;
    }

    void Claim() {
        for (ManagerModel* manager : Player().GetManagerByGameType(GameType::LegoLand))
            for (int level = -1; level != manager->GetLv();) {
                level = manager->GetLv();
                Player().ManagerLevelUp(manager);
            }
        for (EventTask* task : LegoLandModel::GetTopMissionModels())
            if (task->CanGetReward()) {
                task->OnFinishMission();
                Note(Kind::Star, fmt::format("task {}", task->GetId()));
            }
        if (LegoLandModel::GetTopMissionModels().empty() && !lastTask_) lastTask_ = clock_;
        LegoLandPass& pass = Context::Of<LegoLandPass>();
        for (const BattlePass::Level& level : pass.Levels()) pass.Claim(level, BattlePass::Free);
    }

    // The next ride first; then what soon pays back, unless the next ride is opened sooner. Blocks are kept for rides, unless no coins can
    // be spent before a star.
    bool Buy() {
        const auto& rides = Park().GetAllMachineModels();
        int kept = 0;
        double saved = 0, most = 0;  // minutes until the next ride; how much a coin adds to the income
        LegoLandMachineModel* best = nullptr;
        canBuy_ = false;
        for (const auto& ride : rides) {
            if (!ride->IsUnlock()) {
                kept = ride->GetUnlockBlockCost();
                if (Player().GetLegoLandBlocks() >= kept) saved = (ride->GetUnlockCost() - Player().GetLegoLandMoney()).ToDouble() / Income();
                if (!ride->CanUnlock()) break;
                ride->OnClickBuild();
                Note(Kind::Machine, ride->BuildingName());
                if (ride == rides.back()) lastRide_ = clock_;
                return true;
            }
            if (ride->IsMaxLv() || ride->NextIsBlocksLv()) continue;
            canBuy_ |= CanPay(*ride);
            if (double worth = Worth(*ride); worth > most) best = ride.get(), most = worth;
        }
        bool saves = best && saved > 0 && saved < 1 / (most * GuestsPerMinute);
        if (saves || (best && !CanPay(*best))) best = nullptr;
        if (!best) best = Star(canBuy_ ? kept : 0);
        if (!best) return false;
        Wallet::Of(best->CostKind()).Pay(best->GetCurrentLvUpCost());
        best->SetLv(best->Lv() + 1);
        Note(Kind::Level, fmt::format("{} {}", best->BuildingName(), best->Lv()));
        return true;
    }
    static bool CanPay(const LegoLandMachineModel& ride) { return Wallet::Of(ride.CostKind()).Has(ride.GetCurrentLvUpCost()); }
    static double Income() { return std::max(Park().GetAllIncome().ToDouble() * GuestsPerMinute, 1e-9); }

    // By the next level, or by all that lead to the next leap of its income.
    static double Worth(const LegoLandMachineModel& ride) {
        const LegoMachineData& row = DicStatic::m_legoMachineDatas()[size_t(ride.Id() - 1)];
        double price = ride.GetCurrentLvUpCost().ToDouble(), income = ride.GetCurrentIncome().ToDouble(), most = 0;
        for (int levels : {1, ride.GetNextIncomeJumpLv() - ride.Lv()}) {
            double leap = levels > 1 || ride.IsNextEvolve() ? ride.GetNextIncomeJumpValue() / ride.GetCurrentIncomeJumpValue() : 1;
            double all = price * (std::pow(row.UpgradeCostValue, levels) - 1) / (row.UpgradeCostValue - 1);
            if (levels > 0) most = std::max(most, income * (std::pow(row.IncomeValue, levels) * leap - 1) / all);
        }
        return most;
    }
    LegoLandMachineModel* Star(int kept) {
        for (const auto& ride : Park().GetAllMachineModels())
            if (ride->IsUnlock() && !ride->IsMaxLv() && ride->NextIsBlocksLv() && Player().GetLegoLandBlocks() - kept >= ride->GetCurrentUpgradeBlockCost()) return ride.get();
        return nullptr;
    }

    Diary& diary_;
    Packs packs_;
    double clock_ = 0, played_ = 0, due_ = 0, idle_ = 0, longestIdle_ = 0, lastRide_ = 0, lastTask_ = 0;
    int gems_ = 0;
    bool canBuy_ = false;
};
}  // namespace

static const PlayedWorld park("LegoLand", [](Diary& diary) { return Week(diary).Play(); });
