#include "shop/chests/ChestContents.h"

#include "core/ExpansionMethod.h"
#include "data/tables/Const.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/ITutorials.h"

static PlayerModel& Player() { return *DataStatic::player(); }

// A manager who can't be drawn, since his post isn't there yet or he has all his cards, leaves his chance to the others.
static std::vector<int> DrawManagers(ChestType type) {
    if (type == ChestType::ShopPanel_GUIDE) return {0};
    static constexpr const std::array<int, 3>* odds[] = {&Const::FREECHEST_Probability, &Const::RARECHEST_Probability, &Const::EPICCHEST_Probability,
                                                         &Const::LEGENDARYCHEST_Probability};
    const std::array<int, 3>& weights = *odds[size_t(type) - 1];
    std::array<std::vector<ManagerModel*>, 3> pools;
    std::vector<std::pair<size_t, int>> rarities;
    for (size_t rarity = 0; rarity < pools.size(); ++rarity)
        if (Player().DrawnCardsByRarity(eManagerRarity(rarity), pools[rarity])) rarities.emplace_back(rarity, weights[rarity]);
    std::vector<int> drawn;
    for (int card = 0; card < Const::ChestCardNum[size_t(type)]; ++card)
        if (size_t rarity; ExpansionMethod::GetRandomElement(rarities, rarity)) drawn.push_back(ExpansionMethod::GetRandomElement(pools[rarity])->GetId());
    return drawn;
}

ChestReward ChestReward::Open(ChestType type) {
    bool isMainGame = AppStatic().GameType == GameType::Normal;
    if (!Ask<ITutorials>().HasFinishShopTutorial() && isMainGame) type = ChestType::ShopPanel_GUIDE;
    ChestReward chest = Draw(type);
    chest.Grant();
    if (isMainGame) DataStatic::playerRecord()->RecordOpenChest();
    DataStatic::SaveAllData();
    return chest;
}

ChestReward ChestReward::Draw(ChestType type) {
    static constexpr int stars[] = {1, 2, 4, 9};
    static constexpr float minutes[] = {0.3f, 0.6f, 1, 2};
    if (type > ChestType::ShopPanel_LEGENDARYCHEST) throw std::invalid_argument(fmt::format("a chest of kind {} isn't opened here", int(type)));
    size_t k = size_t(std::max(int(type) - 1, 0));
    int chapter = Player().GetCurrentChapterUseIndex() + 1;
    ChestReward chest;
    chest.type = type;
    chest.Star = 2 * chapter * chapter * stars[k];
    if (type == ChestType::ShopPanel_GUIDE) chest.Money = 500;
    else if (AppStatic().GameType == GameType::Normal) chest.Money = NumberUtils::MultiFloat(Player().GetAllMachineIncomePerMin(), minutes[k]);
    for (int id : DrawManagers(type)) {
        auto known = std::find_if(chest.RewardManager.begin(), chest.RewardManager.end(), [id](const Cards& cards) { return cards.manager == id; });
        if (known == chest.RewardManager.end()) chest.RewardManager.push_back({id, 1});
        else ++known->count;
    }
    auto rarity = [](const Cards& cards) { return Player().GetManagerById(cards.manager)->GetStar(); };
    std::stable_sort(chest.RewardManager.begin(), chest.RewardManager.end(), [&](const Cards& a, const Cards& b) { return rarity(a) > rarity(b); });
    return chest;
}

void ChestReward::Grant() const {
    for (const Cards& cards : RewardManager) {
        ManagerModel& manager = *Player().GetManagerById(cards.manager);
        manager.SetUnusedCardNum(manager.GetUnusedCardNum() + cards.count);
    }
    if (Money > 0) Player().SetMoney(Player().GetMoney() + Money, false);
    if (Star >= 1) Player().SetStar(Player().GetStar() + Star, false, "Chest");
}
