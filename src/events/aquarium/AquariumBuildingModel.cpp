#include "events/aquarium/AquariumBuildingModel.h"

#include "core/SeafoodActionCaller.h"
#include "data/records/AquariumInfo.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "engine/text/FillText.h"
#include "events/aquarium/AquariumModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IWorlds.h"
#include "ui/pieces/OpenShop.h"

AquariumBuildingModel::AquariumBuildingModel(AquariumModel& aquarium, size_t index, const GalleryData& row)
    : EventBuildingModel(GameType::Aquarium, eManagerType::Aquarium, Rules::Of(row)), aquarium_(aquarium), index_(index), row_(row) {}

int& AquariumBuildingModel::Level() const { return aquarium_.Info().buildings.at(index_).lv; }

// ---------------------------------------------------------------- animals
AquariumBiologicalTypes AquariumBuildingModel::GetMainFishType() const { return AquariumBiologicalTypes(row_.MainFishId); }
bool AquariumBuildingModel::HasMainFish() const { return aquarium_.IsBiologicalTypeUnlocked(GetMainFishType()); }

std::vector<AquariumBiologicalTypes> AquariumBuildingModel::GetSpecialFishes() const {
    std::vector<AquariumBiologicalTypes> all;
    for (int id : row_.SpecialFishId) all.push_back(AquariumBiologicalTypes(id));
    return all;
}

std::vector<AquariumFishModel> AquariumBuildingModel::GetFishModels() const {
    std::vector<AquariumFishModel> all{{GetMainFishType(), HasMainFish()}};
    for (AquariumBiologicalTypes fish : GetSpecialFishes()) all.push_back({fish, aquarium_.IsBiologicalTypeUnlocked(fish)});
    return all;
}

const std::vector<int>& AquariumBuildingModel::GetSpecialEvolveLv() const { return row_.SpecialEvolveLv; }
bool AquariumBuildingModel::IsSpecialEvolveLv() const { return LevelTable::Holds(GetSpecialEvolveLv(), Lv()); }

bool AquariumBuildingModel::IsNextEvolve(AquariumBiologicalTypes& needFish) const {
    auto jump = std::ranges::find(GetSpecialEvolveLv(), Lv() + 1);
    bool isSpecial = jump != GetSpecialEvolveLv().end();
    needFish = AquariumBiologicalTypes(isSpecial ? LevelTable::Entry(row_.SpecialFishId, int(jump - GetSpecialEvolveLv().begin())) : 0);
    return IsNextEvolve();
}

AquariumBiologicalTypes AquariumBuildingModel::MissingAnimal() const {
    if (!HasMainFish()) return GetMainFishType();
    auto needed = AquariumBiologicalTypes::None;
    IsNextEvolve(needed);
    return aquarium_.IsBiologicalTypeUnlocked(needed) ? AquariumBiologicalTypes::None : needed;
}

void AquariumBuildingModel::UnlockBuilding() {
    if (HasMainFish()) EventBuildingModel::UnlockBuilding();
}

// ---------------------------------------------------------------- content of the panel that builds it
std::string AquariumBuildingModel::GetTittle() { return Localized(fmt::format("Aquarium_Building_{}", Id())); }
std::string AquariumBuildingModel::GetMachineIcon() { return fmt::format("AquariumBuildingAtlas/pic_building_0{}", Id()); }
std::string AquariumBuildingModel::GetExtraSpriteInfo() { return AquariumModel::GetBiologicalSprite(GetMainFishType(), false); }
std::string AquariumBuildingModel::GetExtraStringInfo() { return FillText(Localized("AquariumBuildingPanel_FishLimit"), AquariumModel::NameOf(GetMainFishType())); }

bool AquariumBuildingModel::OnClickBuyMoney() {
    if (HasMainFish()) OpenShop(Const::ShopId_AquariumMoney1, "AquariumMachineBuildPanelMoney");
    else GoToTheBoard();
    return true;
}
void AquariumBuildingModel::GoToTheBoard() { Service<IWorlds>().OpenDiceBoard(); }

// ---------------------------------------------------------------- events
void AquariumBuildingModel::Announce(int before) {
    if (before == 0 || IsEvolveLv()) Service<IAnalytics>().LevelReached(FillText(Const::Aquarium_UpgradeBuilding, Id()), Lv());
    auto& news = SeafoodActionCaller::Instance();
    if (before == 0) news.OnAquariumBuildingUnlock(Id());
    else news.OnAquariumBuildingUpgrade(Id());
}
