#include "world/production/FactoryIncome.h"

#include <numeric>

#include "data/tables/Const.h"
#include "engine/Context.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/RestaurantRawMachineCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CasesCom.h"
#include "world/production/ProcessingMachineCom.h"

static const AtGameStart factoryIncome([] { SetService<IFactoryIncome>(&FactoryIncome::Inst()); });

FactoryIncome& FactoryIncome::Inst() { return Context::Of<FactoryIncome>(); }

double FactoryIncome::MeanLuck(MachineModel& machine) {
    ManagerModel* manager = machine.Manager();
    double factor = 1;
    if (manager && manager->IsUnlocked())
        for (const SkillModel& skill : manager->GetSkills())
            if (skill.SkillType() == SkillType::Crit) factor *= 1 + ProcessingMachineCom::LuckyCycles * std::max(double(skill.GetParam(skill.Lv())) - 1, 0.0) / 100;
    return factor;
}

// ---------------------------------------------------------------- a line
std::vector<double> FactoryIncome::Cycles(WharfModel& ship, const Line& line, double* left) {
    LineFlow flow = LineFlow::Of(ship);
    for (MachineModel* machine : line) flow.Add(*machine);
    std::vector<double> cycles = flow.CyclesPerMinute(known_);
    if (left) *left = flow.Left(cycles);
    return cycles;
}

std::vector<double> FactoryIncome::Incomes(WharfModel& ship, const Line& line) {
    std::vector<double> incomes = Cycles(ship, line);
    for (size_t i = 0; i < line.size(); ++i) incomes[i] *= line[i]->WithBuffs(line[i]->GetCurrentIncome()).ToDouble() * MeanLuck(*line[i]);
    return incomes;
}

// Boxes a minute that a wharf's trolley can fetch for the restaurant: one in each round.
static double BoxesPerMinute(int useIndex) {
    // Rounds: lengths of the chapters' rails in metres; Hooks: seconds for lifting and putting down, rounded up.
    static constexpr double Rounds[] = {94, 203, 297}, Hooks = 2;
    return 60 / (Rounds[std::clamp(useIndex, 1, 3) - 1] / double(RestaurantRawMachineCom::Speed) + Hooks);
}

FactoryIncome::Yield FactoryIncome::YieldOf(WharfModel& ship, double promised) {
    constexpr double Overflow = 5;  // price factor of boxes for which the warehouse has no space
    PlayerModel& player = Player();
    SeafoodType kind = ship.GetGenerateSeafoodType();
    Line line = player.GetAllUnlockMachine();
    std::erase_if(line, [&](MachineModel* machine) { return machine->GetSeaFoodType() != kind; });
    Yield yield;
    if (line.empty()) return yield;
    double left = 0, bonus = double(player.GetSellPlusByManager(int(kind)));
    std::vector<double> cycles = Cycles(ship, line, &left);
    auto price = [&](int stage) { return std::max(player.GetFishMoney(kind, ProcessType(stage)).ToDouble(), promised * double(PlayerModel::MinCasePrice)) * bonus; };
    int highest = player.GetMachineMaxClickLevel(kind), spare = ship.GetCurrentShipAmountLv();
    for (size_t i = 0; i < line.size(); ++i) {
        MachineModel& machine = *line[i];
        double crates = cycles[i] * machine.GetCurrentCaseGenerateTimes();
        yield.earned += cycles[i] * machine.WithBuffs(machine.GetCurrentIncome()).ToDouble() * MeanLuck(machine);
        yield.crates += crates;
        if (machine.GetCurrentLv() == highest) yield.stored += crates;
        else yield.sold += crates * price(machine.GetCurrentLv());
        spare -= machine.GetNeedFishCount();
    }
    yield.price = price(highest) * Overflow;
    if (left > 0 && player.GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock)
        yield.boxed = std::min(left, (WharfHandleMachineCom::BoxSize(spare) + 1) * BoxesPerMinute(player.GetCurrentChapterUseIndex())) * promised * double(RestaurantRawBeltCom::PayPerCrate);
    return yield;
}

// A heap that was full counts as full until at most 40 crates are left.
bool FactoryIncome::IsFull(SeafoodType kind) {
    constexpr int Emptied = 40;
    int crates = Player().GetWarehouseModel()->GetWarehouseCount(kind, ProcessType::Raw);
    if (crates >= HeapSize) full_.insert(kind);
    if (crates <= Emptied) full_.erase(kind);
    return full_.contains(kind);
}

BigInteger FactoryIncome::PerMinute() {
    double running = 0, promised = Player().GetAllMachineIncomePerMin().ToDouble();
    for (WharfModel* ship : Player().GetAllWharfModel()) {
        Yield yield = YieldOf(*ship, promised);
        double income = yield.earned + yield.sold + yield.boxed;
        if (IsFull(ship->GetGenerateSeafoodType())) income += yield.stored * yield.price;
        if (BeltEnergeSystem::Inst().GetBeltMoveState(ship->GetWharfIndex())) running += income;
    }
    return BigInteger(running);
}

// ---------------------------------------------------------------- a machine and the others of its line
namespace {
struct PlaceInLine {
    FactoryIncome::Line line;  // unlocked machines of the line, and the given one, even if locked
    size_t place = 0;          // position of the given machine in `line`
};
PlaceInLine FindInLine(MachineModel& machine) {
    PlaceInLine found;
    auto join = [&](const auto& machines) {
        for (MachineModel* other : machines)
            if (other->GetSeaFoodType() == machine.GetSeaFoodType() && other->IsUnlocked() && other->GetId() != machine.GetId()) found.line.push_back(other);
    };
    if (machine.GetGameType() == GameType::Christmas) join(Player().GetAllChristmasMachine());
    else join(Player().GetCurrentNormalChapter()->GetAllMachine());
    auto behind = std::ranges::find_if(found.line, [&](MachineModel* other) { return other->GetId() > machine.GetId(); });
    found.place = size_t(behind - found.line.begin());
    found.line.insert(behind, &machine);
    return found;
}

constexpr double Noise = 0.03;  // share of a line's income; smaller differences are noise
double Sum(const std::vector<double>& incomes) { return std::accumulate(incomes.begin(), incomes.end(), 0.0); }

// A copy of the machine after its next upgrade.
struct UpgradedMachine {
    UpgradedMachine(MachineModel& machine, OperationType type) : record(machine.Record()) {
        ++(type == OperationType::InCome ? record.lv : record.speedLv);
        model = machine.ModelFor(record);
    }
    MachineInfo record;
    std::unique_ptr<MachineModel> model;
};
}  // namespace

BigInteger FactoryIncome::PerMinute(MachineModel& machine) {
    PlaceInLine found = FindInLine(machine);
    return BigInteger(Incomes(*machine.Wharf(), found.line)[found.place]);
}

BigInteger FactoryIncome::NextLevelGain(MachineModel& machine, OperationType type) {
    auto [line, place] = FindInLine(machine);
    std::vector<double> now = Incomes(*machine.Wharf(), line);
    UpgradedMachine upgraded(machine, type);
    line[place] = upgraded.model.get();
    std::vector<double> then = Incomes(*machine.Wharf(), line);
    double all = Sum(now), more = Sum(then) - all, alone = then[place] - now[place];
    // In the Christmas village, count only what this machine itself gains. The gain of the whole line, `more`, is incomplete: it lacks what
    // the full warehouse pays for additional crates.
    if (machine.GetGameType() == GameType::Christmas) return BigInteger(std::round(std::max(alone, 0.0)));
    if (std::abs(more - alone) < Noise * all) more = alone;
    return BigInteger(more < 0 && -more < Noise * all ? 0 : std::round(more));
}

bool FactoryIncome::CanLargerLoadsCompensate(MachineModel& machine, OperationType type) {
    WharfModel& ship = *machine.Wharf();
    WharfInfo record{.ShipSpeedLv = ship.GetCurrentShipLv(), .ShipAmountLv = Const::SHIP_MAX_AMOUNT_LEVEL, .wharfId = ship.GetWharfId()};
    WharfModel largest(record);
    auto [line, place] = FindInLine(machine);
    double now = Sum(Incomes(ship, line));
    UpgradedMachine upgraded(machine, type);
    line[place] = upgraded.model.get();
    return Sum(Incomes(largest, line)) >= now;
}
