#include "Missions.h"

#include "data/tables/DicStatic.h"
#include "models/DataStatic.h"

using Type = eMissionType;
using Child = eMissionChildType;

Missions::Missions() : player_(*DataStatic::player()) {
    for (const MissionData& row : DicStatic::m_missionsData())
        if (row.SceneId == player_.GetCurrentChapterUseIndex() && row.TargetValue != "-1") tasks_.push_back({&row, std::stoi(row.TargetValue)});
}

bool Missions::IsShown(const Task& task) const { return !task.isClaimed && task.row->StarGroup <= player_.GetCurrentNormalChapter()->GetStarNum(); }

int Missions::Value(const Task& task) const {
    int object = task.row->ExtParam;
    Type type = Type(task.row->MissionType);
    switch (Child(task.row->MissionChildType)) {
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
        case Child::Order:
        case Child::Prop: return task.counted;
        default: throw std::runtime_error(fmt::format("mission {} is of a kind that isn't played here", task.row->MissionID));
    }
}

void Missions::Count(Type type, Child child, int object) {
    for (Task& task : tasks_)
        if (IsShown(task) && Type(task.row->MissionType) == type && Child(task.row->MissionChildType) == child && (task.row->ExtParam == -1 || task.row->ExtParam == object))
            ++task.counted;
}

int Missions::Claim() {
    ChapterModel& chapter = *player_.GetCurrentNormalChapter();
    int claimed = 0;
    for (Task& task : tasks_) {
        if (!IsShown(task) || Value(task) < task.target) continue;
        task.isClaimed = true;
        ++claimed;
        chapter.AddStarExp(task.row->StarExperience);
        size_t cut = task.row->Reward.find('_');
        player_.AddProp(PropInfo::GetNew(std::stoi(task.row->Reward), task.row->Reward.substr(cut + 1)), true);
    }
    bool isEmpty = std::none_of(tasks_.begin(), tasks_.end(), [&](const Task& task) { return IsShown(task); });
    if (isEmpty && chapter.GetStarNum() == 4) chapter.AddStarExp(chapter.GetCurStarMaxExp());
    return claimed;
}

std::optional<Offer> Missions::Way(const Task& task, Workshop& workshop) const {
    int object = task.row->ExtParam;
    switch (Child(task.row->MissionChildType)) {
        case Child::Machine:
            switch (Type(task.row->MissionType)) {
                case Type::UnLock: return workshop.Toward(object, 1, 1);
                case Type::UpGrade: return workshop.Toward(object, task.target, 1);
                default: return workshop.Toward(object, 1, task.target);
            }
        case Child::Wharf: return workshop.TowardWharf(object);
        case Child::MarketComplete:
        case Child::MarketUpgrade: {
            MarketModel& market = *player_.GetMarketModel();
            bool isBuilt = market.GetBuildProgress() == BuildProgress::Unlock;
            if (!isBuilt && market.GetBuildProgress() == BuildProgress::Build) return std::nullopt;
            double price = isBuilt ? 0 : market.GetCostMoney().ToDouble(), step = price;
            if (Child(task.row->MissionChildType) == Child::MarketUpgrade) {
                MarketModel profit(market.GetInfo(), MarketUpgrade::Profit, 0);
                double next = profit.GetCurrentProfitLvUpCost(0).ToDouble(), growth = double(profit.GetLvUpCostValue());
                price += next * (std::pow(growth, task.target - market.GetProfitLv(0)) - 1) / (growth - 1);
                if (isBuilt) step = next;
            }
            return Offer{Entry::Kind::Market, 0, step, price, 0, 0};
        }
        default: return std::nullopt;  // comes with time
    }
}

std::optional<Offer> Missions::Goal(Workshop& workshop, double& all) {
    all = 0;
    std::optional<Offer> best;
    for (const Task& task : tasks_) {
        if (!IsShown(task) || Value(task) >= task.target) continue;
        auto way = Way(task, workshop);
        if (way && way->kind == Entry::Kind::Evolution && player_.GetGem() < way->gems) continue;  // gems come with time, too
        if (!way) continue;
        all += way->price;
        if (!best || way->price < best->price) best = way;
    }
    return best;
}

int Missions::Gems(Workshop& workshop) const {
    int gems = 0;
    for (const Task& task : tasks_)
        if (Type(task.row->MissionType) == Type::UpGradeSecond && IsShown(task) && Value(task) < task.target)
            if (auto way = Way(task, workshop)) gems += way->gems;
    return gems;
}

std::string Missions::Open() const {
    std::string open;
    for (const Task& task : tasks_)
        if (IsShown(task)) open += fmt::format(" {} ({} of {})", task.row->MissionID, Value(task), task.target);
    return open;
}
