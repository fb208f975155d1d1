#include "missions/collection/ChristmasCollectionModel.h"

#include "data/records/ChristmasInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/data/EnumNames.h"
#include "engine/text/FillText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

std::vector<SpecialSeafoodType> ChristmasCollectionModel::Pages() {
    std::vector<SpecialSeafoodType> pages;
    for (const SpecialCollectionInfo& page : Player().Info().christmasInfo->specialCollectInfos) pages.push_back(SpecialSeafoodType(page.collectIndex));
    return pages;
}

ChristmasCollectionModel::ChristmasCollectionModel(SpecialSeafoodType seafood, int level) : Recipe(EnumName(seafood), level), seafood_(seafood) {
    if (level > 0) return;
    for (int product = 1; product <= Levels; ++product) _subModels.push_back(std::make_shared<ChristmasCollectionModel>(seafood, product));
}

SpecialCollectionInfo& ChristmasCollectionModel::GetInfo() const {
    for (SpecialCollectionInfo& page : Player().Info().christmasInfo->specialCollectInfos)
        if (page.collectIndex == int(seafood_)) return page;
    throw std::logic_error(fmt::format("the recipe book has no page for {}", name_));
}
int ChristmasCollectionModel::GetReachIndex() const { return GetInfo().reachIndex; }
void ChristmasCollectionModel::SetReachIndex(int product) { GetInfo().reachIndex = product; }
std::vector<Flag>* ChristmasCollectionModel::Collected() const { return &GetInfo().Collect; }

std::string ChristmasCollectionModel::GetNormalBg() const { return fmt::format("ChristmasSeafoodIcon/seafood_box_{}_{}", int(seafood_), level_); }
int ChristmasCollectionModel::Count() const {
    WarehouseModel* store = Player().GetChristmasWarehouseModel();
    return store ? store->GetWarehouseCount(ToSeafoodType(seafood_), ProcessType(level_)) : 0;
}

int ChristmasCollectionModel::GetGem() const {
    for (const ChristmasFishData& fish : DicStatic::m_christmasFishDatas()) {
        const int rewards[Levels] = {fish.FirstProductReward, fish.SecondProductReward, fish.ThirdProductReward};
        if (fish.Id == int(seafood_) + 1 && level_ >= 1 && level_ <= Levels) return rewards[level_ - 1];
    }
    return 0;
}

bool ChristmasCollectionModel::IsUnlock() const { return Player().IsUnlockChristmasMachine(int(seafood_), level_); }

// Names the machine that the player must build. A seafood's machines have the same name; only their numbers differ.
std::string ChristmasCollectionModel::GetUnlockDesc() const {
    std::string key = name_;
    for (const ChristmasMachineData& machine : DicStatic::m_christmasMachineDatas())
        if (machine.Type == int(seafood_) + 1) key = machine.AssetName;
    std::erase(key, ' ');
    return FillText(Localized("WharfPanel_UnlockField"), Localized(key), fmt::format(" {}", level_));
}
