#include "Missions.h"

#include "data/tables/DicStatic.h"
#include "missions/MissionModel.h"
#include "models/DataStatic.h"

using Type = eMissionType;
using Child = eMissionChildType;

Missions::Missions() : player_(*DataStatic::player()) {
    for (const MissionData& row : DicStatic::m_missionsData())
        if (row.SceneId == player_.GetCurrentChapterUseIndex() && row.TargetValue != "-1") missions_.push_back({&row, std::stoi(row.TargetValue)});
}

bool Missions::IsShown(const Mission& mission) const { return !mission.isClaimed && mission.row->StarGroup <= player_.GetCurrentNormalChapter()->GetStarNum(); }

int Missions::Value(const Mission& mission) const {
    int object = mission.row->ExtParam;
    Type type = Type(mission.row->MissionType);
    switch (Child(mission.row->MissionChildType)) {
        case Child::Machine: {
            MachineModel* machine = player_.GetMachineById(object);
            if (!machine || !machine->IsUnlocked()) return 0;
            return type == Type::UnLock ? 1 : type == Type::UpGrade ? machine->GetCurrentIncomeLv() : machine->GetCurrentSpeedLv();
        }
        case Child::Wharf: {
            WharfModel* wharf = player_.GetWharfById(object);
            if (!wharf || !wharf->IsUnlock()) return 0;
            return type == Type::UnLock ? 1 : type == Type::UpGrade ? wharf->GetAmountLv() : wharf->GetSpeedLv();
        }
        case Child::Manager: {
            auto managers = player_.GetAllManager();
            if (type == Type::UnLock) return int(std::count_if(managers.begin(), managers.end(), [](ManagerModel* m) { return m->IsUnlocked(); }));
            int level = 0;
            for (ManagerModel* manager : managers)
                if (object == -1 || manager->GetId() == object) level = std::max(level, manager->GetLv());
            return level;
        }
        case Child::MarketComplete: return player_.GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock;
        case Child::MarketUpgrade: return player_.GetMarketModel()->GetProfitLv(std::max(object, 0));
        case Child::RestaurantUpgrade: return player_.GetRestaurantModel()->GetBenchModel(1)->GetCurrentIncomeLv();
        case Child::Room: return player_.GetMarketModel()->GetMarketRoomModelById(object)->GetCurrentBuyNumLv();
        case Child::GemCombine:
        case Child::ClaimGemReward:
        case Child::Order:
        case Child::Prop: return mission.counted;
        default: throw std::runtime_error(fmt::format("mission {} has a type that the simulation can't play", mission.row->MissionID));
    }
}

void Missions::Count(Type type, Child child, int object) {
    for (Mission& mission : missions_)
        if (IsShown(mission) && Type(mission.row->MissionType) == type && Child(mission.row->MissionChildType) == child && (mission.row->ExtParam == -1 || mission.row->ExtParam == object))
            ++mission.counted;
}

int Missions::Claim() {
    ChapterModel& chapter = *player_.GetCurrentNormalChapter();
    int claimed = 0;
    for (Mission& mission : missions_) {
        if (!IsShown(mission) || Value(mission) < mission.target) continue;
        mission.isClaimed = true;
        player_.GetNowMissionInfos().push_back(MissionInfo::GetNewMissionInfo(mission.row->MissionID, mission.target));
        player_.GetNowMissionInfos().back().IsGet = true;
        ++claimed;
        chapter.AddStarExp(mission.row->StarExperience);
        player_.AddProp(MissionModel(*mission.row).Prop(), true);
    }
    bool hasExperience = std::ranges::any_of(missions_, [&](const Mission& mission) { return IsShown(mission) && mission.row->StarExperience > 0; });
    if (!hasExperience && chapter.GetStarNum() == 4) chapter.AddStarExp(chapter.GetCurStarMaxExp());
    return claimed;
}

// ---------------------------------------------------------------- offers
// Price of `levels` levels, each of which costs `growth` times the one before.
static double Sum(const BigInteger& next, float growth, int levels) { return next.ToDouble() * (std::pow(double(growth), levels) - 1) / double(growth - 1); }

static std::optional<Offer> TowardMarket(PlayerModel& player, int profit) {
    MarketModel& market = *player.GetMarketModel();
    MarketModel room(market.GetInfo(), MarketUpgrade::Profit, 0);
    BigInteger next = room.GetCurrentProfitLvUpCost(0), building = market.GetCostMoney();
    double levels = Sum(next, room.GetLvUpCostValue(), std::max(profit - market.GetProfitLv(0), 0));
    switch (market.GetBuildProgress()) {
        case BuildProgress::Build: return std::nullopt;
        case BuildProgress::Unlock:
            return Offer{.kind = Entry::Kind::Market, .step = next.ToDouble(), .price = levels, .pay = [&player, &market, next] {
                             market.SetProfitLv(0, market.GetProfitLv(0) + 1);
                             player.SetMoney(player.GetMoney() - next, false);
                             return fmt::format("market profit {}", market.GetProfitLv(0));
                         }};
        default:
            return Offer{.kind = Entry::Kind::Market, .step = building.ToDouble(), .price = building.ToDouble() + levels, .pay = [&player, &market, building] {
                             market.SetBuildProgress(BuildProgress::Build);
                             player.SetMoney(player.GetMoney() - building, false);
                             return std::string("the market");
                         }};
    }
}

static std::optional<Offer> TowardKitchen(PlayerModel& player, int level) {
    CookingBenchModel& bench = *player.GetRestaurantModel()->GetBenchModel(1);
    if (player.GetRestaurantModel()->GetBuildProgress() != BuildProgress::Unlock) return std::nullopt;
    BigInteger next = bench.GetCurrentIncomeLvUpCost();
    double price = 0;
    for (int lv = bench.GetCurrentIncomeLv(); lv < level; ++lv) price += bench.GetIncomeLvUpCost(lv).ToDouble();
    return Offer{.kind = Entry::Kind::Market, .step = next.ToDouble(), .price = price, .pay = [&bench, next] {
                     bench.BuyLevel(OperationType::InCome, next);
                     return fmt::format("kitchen level {}", bench.GetCurrentIncomeLv());
                 }};
}

std::optional<Offer> Missions::FindOffer(const Mission& mission, SimulatedFactory& factory) const {
    int object = mission.row->ExtParam;
    Type type = Type(mission.row->MissionType);
    switch (Child(mission.row->MissionChildType)) {
        case Child::Machine: return factory.OfferToReach(object, type == Type::UpGrade ? mission.target : 1, type == Type::UpGradeSecond ? mission.target : 1);
        case Child::Wharf: return factory.TowardWharf(object, type == Type::UpGrade ? mission.target : 1, type == Type::UpGradeSecond ? mission.target : 1);
        case Child::MarketComplete: return TowardMarket(player_, 0);
        case Child::MarketUpgrade: return TowardMarket(player_, mission.target);
        case Child::RestaurantUpgrade: return TowardKitchen(player_, mission.target);
        default: return std::nullopt;  // coins don't advance these missions, or Trade spends them, as for houses
    }
}

std::optional<Offer> Missions::Goal(SimulatedFactory& factory, double& all) {
    all = 0;
    std::optional<Offer> best;
    for (const Mission& mission : missions_) {
        if (!IsShown(mission) || Value(mission) >= mission.target) continue;
        auto way = FindOffer(mission, factory);
        if (!way || (way->kind == Entry::Kind::Evolution && player_.GetGem() < way->gems)) continue;  // skip missions that wait for gems
        all += way->price;
        if (!best || way->price < best->price) best = way;
    }
    return best;
}

int Missions::Gems(SimulatedFactory& factory) const {
    int gems = 0;
    for (const Mission& mission : missions_)
        if (Type(mission.row->MissionType) == Type::UpGradeSecond && IsShown(mission) && Value(mission) < mission.target)
            if (auto way = FindOffer(mission, factory)) gems += way->gems;
    return gems;
}
