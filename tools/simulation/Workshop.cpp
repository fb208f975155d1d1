#include "Workshop.h"

#include "data/tables/Const.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"

using Kind = Entry::Kind;

Workshop::Workshop(double work) : player_(*DataStatic::player()), work_(work) {
    for (WharfModel* wharf : player_.GetAllWharfModel()) lines_.push_back({wharf, {}});
    auto machines = player_.GetCurrentNormalChapter()->GetAllMachine();
    places_.reserve(machines.size());  // the twins refer to their records
    for (MachineModel* machine : machines) {
        Place& place = places_.emplace_back();
        place.machine = machine;
        place.record.dataId = machine->GetId();
        place.record.seafoodType = machine->GetSeaFoodType();
        place.record.machineType = machine->GetMachineType();
        place.record.positionId = machine->GetPositionId();
        place.twin = std::make_unique<MachineModel>(place.record);
        auto line = std::find_if(lines_.begin(), lines_.end(), [&](Line& l) { return l.wharf->GetGenerateSeafoodType() == machine->GetSeaFoodType(); });
        if (line == lines_.end()) throw std::runtime_error(fmt::format("machine {} has no wharf", machine->GetId()));
        place.line = size_t(line - lines_.begin());
        line->places.push_back(places_.size() - 1);
    }
}

// ---------------------------------------------------------------- sums
double Workshop::Try(Place& place, int level, int speedLevel) {
    place.record.lv = level;
    place.record.speedLv = speedLevel;
    return place.twin->GetCurrentIncomePerMin().ToDouble();
}
double Workshop::LevelPrice(Place& place, int from, int to) {
    double sum = 0;
    for (place.record.lv = from; place.record.lv < to; ++place.record.lv) sum += place.twin->GetCurrentIncomeLvUpCost().ToDouble();
    return sum;
}
bool Workshop::IsEvolution(const Place& place, int speedLevel) const { return LevelTable::Holds(place.machine->GetOutPutJumpLv(), speedLevel); }
double Workshop::SpeedPrice(Place& place, int from, int to, int& gems) {
    double sum = 0;
    for (place.record.speedLv = from; place.record.speedLv < to; ++place.record.speedLv)
        if (IsEvolution(place, place.record.speedLv + 1)) gems += place.twin->GetNextEvolDiamond();
        else sum += place.twin->GetCurrentSpeedLvUpCost().ToDouble();
    return sum;
}
// A level that jumps asks for the machine's manager.
bool Workshop::MayReach(Place& place, int level) const {
    const std::vector<int>& jumps = place.machine->GetIncomeJumpLv();
    ManagerModel* manager = place.machine->Manager();
    int managerLevel = manager ? manager->GetLv() : 0;
    for (size_t i = 0; i < jumps.size(); ++i)
        if (jumps[i] <= level && jumps[i] > place.machine->GetCurrentIncomeLv() && LevelTable::Entry(place.machine->GetNeedManagerLv(), int(i)) > managerLevel)
            return false;
    return true;
}

double Workshop::Share(const Line& line, int fish) const {
    int need = 0;
    for (size_t i : line.places)
        if (places_[i].machine->IsUnlocked()) need += places_[i].machine->GetNeedFishCount();
    return need > fish ? double(fish) / need : 1;
}

double Workshop::Income() {
    Offers();
    return income_;
}
double Workshop::CratesPerMinute(SeafoodType kind) const {
    double crates = 0;
    for (const Place& place : places_)
        if (place.machine->IsUnlocked() && place.machine->GetSeaFoodType() == kind)
            crates += place.machine->GetCurrentCaseGenerateTimes() * 60 / double(place.machine->GetCurrentSpeed()) * lines_[place.line].share;
    return crates;
}

// ---------------------------------------------------------------- what can be bought
double Workshop::BuildPrice(Place& place) {
    WharfModel* wharf = lines_[place.line].wharf;
    return place.machine->GetUnlockCost().ToDouble() + (wharf->IsUnlock() ? 0 : wharf->GetUnlockCost().ToDouble());
}

// A wharf may ask for a machine of an earlier line.
bool Workshop::MayBuild(WharfModel& wharf) {
    if (wharf.IsUnlock() || wharf.GetUnlockNeedMachine() < 0) return true;
    Place* needed = Find(wharf.GetUnlockNeedMachine());
    return !needed || needed->machine->IsUnlocked();
}

void Workshop::Look(Place& place) {
    MachineModel& machine = *place.machine;
    size_t index = size_t(&place - places_.data());
    place.isKnown = true;
    place.offers.clear();
    place.income = 0;
    auto offer = [&](Kind kind, double step, double price, double gain, int gems = 0) {
        if (gain > 0) place.offers.push_back({kind, index, step, price, gain, gems});
    };
    int level = machine.GetCurrentIncomeLv(), speed = machine.GetCurrentSpeedLv();
    if (!machine.IsUnlocked()) {
        MachineModel* before = machine.PreMachineModel();
        if ((before && !before->IsUnlocked()) || !MayBuild(*lines_[place.line].wharf)) return;
        double price = BuildPrice(place), step = lines_[place.line].wharf->IsUnlock() ? price : lines_[place.line].wharf->GetUnlockCost().ToDouble();
        for (int goal : {1, 10, 25}) offer(Kind::Machine, step, price + LevelPrice(place, level, std::max(goal, level)), Try(place, std::max(goal, level), speed));
        return;
    }
    place.income = Try(place, level, speed);
    if (!machine.IsIncomeLvMax() && MayReach(place, level + 1)) {
        double step = machine.GetCurrentIncomeLvUpCost().ToDouble();
        offer(Kind::Level, step, step, Try(place, level + 1, speed) - place.income);
        int jump = machine.GetNextIncomeJumpLv();
        if (jump > level + 1 && MayReach(place, jump)) offer(Kind::Level, step, LevelPrice(place, level, jump), Try(place, jump, speed) - place.income);
    }
    if (!machine.IsSpeedLvMax()) {
        int gems = 0, jump = machine.GetNextSpeedJumpLv();
        double step = SpeedPrice(place, speed, speed + 1, gems);
        Kind kind = gems ? Kind::Evolution : Kind::Speed;
        offer(kind, step, step, Try(place, level, speed + 1) - place.income, gems);
        gems = 0;
        double price = SpeedPrice(place, speed, jump, gems);
        if (gems && jump > speed + 1) offer(kind, step, price, Try(place, level, jump) - place.income, gems);
    }
}

// A ship that brings too little holds its line up.
void Workshop::LookAtShip(Line& line) {
    line.share = 1;
    if (!line.wharf->IsUnlock()) return;
    int fish = line.wharf->GetFishAmount();
    line.share = Share(line, fish);
    if (line.share >= 1 || line.wharf->GetAmountLv() >= Const::SHIP_MAX_AMOUNT_LEVEL) return;
    double income = 0;
    for (size_t i : line.places) income += places_[i].income;
    double step = line.wharf->GetAmountLvUpCost().ToDouble();
    offers_.push_back({Kind::Ship, size_t(&line - lines_.data()), step, step, income * (Share(line, fish + 1) - line.share), 0});
}

const std::vector<Offer>& Workshop::Offers() {
    if (std::exchange(isKnown_, true)) return offers_;
    offers_.clear();
    income_ = 0;
    for (Place& place : places_)
        if (!place.isKnown) Look(place);
    for (Line& line : lines_) LookAtShip(line);
    double factor = work_ * double(player_.GetIncomBuffPlus() * player_.GetIncomeBuffBySailingTerminator());
    for (Offer& offer : offers_) offer.gain *= factor;
    for (Place& place : places_) {
        double share = lines_[place.line].share * factor;
        income_ += place.income * share;
        for (Offer offer : place.offers) {
            offer.gain *= share;
            offers_.push_back(offer);
        }
    }
    return offers_;
}

void Workshop::Forget() {
    isKnown_ = false;
    for (Place& place : places_) place.isKnown = false;
}

// ---------------------------------------------------------------- on the way to a goal
Workshop::Place* Workshop::Find(int machineId) {
    for (Place& place : places_)
        if (place.machine->GetId() == machineId) return &place;
    return nullptr;
}

std::optional<Offer> Workshop::Toward(int machineId, int level, int speedLevel) {
    Place* place = Find(machineId);
    if (!place) throw std::runtime_error(fmt::format("a mission names machine {}, which this chapter lacks", machineId));
    Offer offer{.place = size_t(place - places_.data())};
    MachineModel& machine = *place->machine;
    int from = machine.GetCurrentIncomeLv(), speed = machine.GetCurrentSpeedLv();
    if (!MayReach(*place, level)) return std::nullopt;
    double levels = level > from ? LevelPrice(*place, from, level) : 0, speeds = SpeedPrice(*place, speed, speedLevel, offer.gems);
    offer.price = levels + speeds;
    if (!machine.IsUnlocked()) {
        MachineModel* before = machine.PreMachineModel();
        int needed = before && !before->IsUnlocked() ? before->GetId() : MayBuild(*lines_[place->line].wharf) ? 0 : lines_[place->line].wharf->GetUnlockNeedMachine();
        if (needed > 0) {
            auto first = Toward(needed, 1, 1);
            first->price += offer.price + BuildPrice(*place);
            first->gems = offer.gems;
            return first;
        }
        WharfModel* wharf = lines_[place->line].wharf;
        offer.kind = Kind::Machine;
        offer.price += BuildPrice(*place);
        offer.step = wharf->IsUnlock() ? machine.GetUnlockCost().ToDouble() : wharf->GetUnlockCost().ToDouble();
    } else if (level > from) {
        offer.kind = Kind::Level;
        offer.step = machine.GetCurrentIncomeLvUpCost().ToDouble();
    } else if (speedLevel > speed) {
        offer.kind = IsEvolution(*place, speed + 1) ? Kind::Evolution : Kind::Speed;
        offer.step = offer.kind == Kind::Speed ? machine.GetCurrentSpeedLvUpCost().ToDouble() : 0;
    }
    return offer;
}

Offer Workshop::TowardWharf(int wharfId, int load) {
    auto line = std::find_if(lines_.begin(), lines_.end(), [&](const Line& l) { return l.wharf->GetWharfId() == wharfId; });
    if (line == lines_.end()) throw std::runtime_error(fmt::format("a mission names wharf {}, which this chapter lacks", wharfId));
    WharfModel& wharf = *line->wharf;
    Offer offer{.kind = Kind::Ship, .place = size_t(line - lines_.begin()), .step = wharf.GetAmountLvUpCost().ToDouble()};
    if (!wharf.IsUnlock()) {  // it opens with its first machine
        offer.kind = Kind::Machine;
        offer.place = line->places.front();
        offer.step = offer.price = wharf.GetUnlockCost().ToDouble();
    }
    WharfInfo record;
    record.wharfId = wharfId;
    WharfModel twin(record);
    for (record.ShipAmountLv = wharf.GetAmountLv(); record.ShipAmountLv < load; ++record.ShipAmountLv) offer.price += twin.GetAmountLvUpCost().ToDouble();
    return offer;
}

// ---------------------------------------------------------------- buying
void Workshop::Buy(const Offer& offer, Entry& entry) {
    isKnown_ = false;
    BigInteger money = player_.GetMoney();
    entry.kind = offer.kind;
    if (offer.kind == Kind::Ship) {
        WharfModel& wharf = *lines_[offer.place].wharf;
        wharf.OnAmountUpgrade(wharf.GetAmountLvUpCost());
        entry.what = fmt::format("ship {} load {}", wharf.GetWharfId(), wharf.GetAmountLv());
        return;
    }
    Place& place = places_[offer.place];
    MachineModel& machine = *place.machine;
    std::string name = fmt::format("{} {}", machine.GetAssetName(true), machine.GetPosIdNum());
    place.isKnown = false;
    switch (offer.kind) {
        case Kind::Machine:
            if (WharfModel* wharf = lines_[place.line].wharf; !wharf->IsUnlock()) {
                wharf->OnClickBuild();
                entry.kind = Kind::Ship;
                entry.what = fmt::format("wharf {}", wharf->GetWharfId());
            } else {
                for (const Offer& run : place.offers)
                    if (double minutes = run.price / run.gain; entry.paysBack == 0 || minutes < entry.paysBack) entry.paysBack = minutes;
                machine.OnClickBuild();
                entry.count = machine.GetMachineTypeNum();
                entry.what = name;
            }
            for (Place& other : places_) other.isKnown &= other.machine->IsUnlocked();  // the next one may have become free to build
            return;
        case Kind::Level: {
            BigInteger price = machine.GetCurrentIncomeLvUpCost();
            if (machine.GetNextIncomeJumpLv() == machine.GetCurrentIncomeLv() + 1) entry.kind = Kind::Jump;
            machine.SetIncomeLv(machine.GetCurrentIncomeLv() + 1);
            player_.SetMoney(money - price, false);
            entry.what = fmt::format("{} level {}", name, machine.GetCurrentIncomeLv());
            return;
        }
        case Kind::Speed: {
            BigInteger price = machine.GetCurrentSpeedLvUpCost();
            machine.SetSpeedLv(machine.GetCurrentSpeedLv() + 1);
            player_.SetMoney(money - price, false);
            entry.what = fmt::format("{} speed {}", name, machine.GetCurrentSpeedLv());
            return;
        }
        default: {
            entry.count = machine.GetNextEvolDiamond();
            machine.SetSpeedLv(machine.GetCurrentSpeedLv() + 1);
            player_.SetGem(player_.GetGem() - entry.count);
            entry.what = fmt::format("{} evolves, {} crates at once", name, machine.GetCurrentCaseGenerateTimes());
        }
    }
}
