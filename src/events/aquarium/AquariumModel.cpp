#include "events/aquarium/AquariumModel.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/SeafoodActionCaller.h"
#include "data/records/AquariumInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/numbers/Random.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumMissionModel.h"
#include "models/Texts.h"

AquariumModel::AquariumModel() = default;
AquariumModel::~AquariumModel() = default;

// If the game was closed after a map's main animal was unlocked, the next map may not have been set. So skip maps whose main animal is unlocked.
void AquariumModel::Bind(AquariumInfo& info) {
    info_ = &info;
    info.SyncWithTables();
    if (buildings_.empty())
        for (const GalleryData& row : DicStatic::Rows<GalleryData>()) buildings_.push_back(std::make_unique<AquariumBuildingModel>(*this, buildings_.size(), row));
    AquariumMissions::Missions missions;
    for (const GalleryMissionData& row : DicStatic::Rows<GalleryMissionData>()) {
        missions.push_back(std::make_shared<AquariumMissionModel>(*this, missions.size(), row));
        if (missions.size() > 1) missions.back()->SetPrevModel(missions[missions.size() - 2].get());
    }
    AquariumMissions::Inst().Initial(std::move(missions));
    info.currentMapId = GetCurrentMapId();
    while (!IsLastMap() && IsBiologicalTypeUnlocked(AquariumBiologicalTypes(Map().MainFishId))) {
        ++info.currentMapId;
        info.currentMapDicePlayedTimes = 0;
    }
    onBound();
}

// Rolls are counted when their dice are taken from the balance.
void AquariumModel::BalanceChanged(ePropId kind, const BigInteger& before) {
    AquariumInfo& info = *info_;
    if (kind == ePropId::AquariumDice && info.numberOfThrows != before.ToInt()) {
        int thrown = std::max(0, before.ToInt() - info.numberOfThrows);
        info.dicePlayedTimes += thrown;
        info.currentMapDicePlayedTimes += thrown;
        onDiceThrowsChanged(info.numberOfThrows);
    }
    if (kind != ePropId::AquariumMoney) return;
    BigInteger now = NumberUtils::ParseBigInteger(info.aquariumMoney), gain = now - before;
    if (gain > 0) {
        info.totalCumulativeMoney = NumberUtils::ToInvariantString(TotalCumulativeCoin() + gain);
        SeafoodActionCaller::Instance().OnGetAquariumCoin(gain);
        onMoneyAdd(TotalCumulativeCoin());
    }
    if (gain != BigInteger(0)) onMoneyChanged(before, now);
}

BigInteger AquariumModel::TotalCumulativeCoin() const { return NumberUtils::ParseBigInteger(info_->totalCumulativeMoney); }
BigInteger AquariumModel::GetHeartOfSea() const { return NumberUtils::ParseBigInteger(info_->heartOfSea); }
void AquariumModel::SetHeartOfSea(const BigInteger& amount) {
    if (amount < 0) DebugLog("Wrong heartOfSea : {}", amount.ToString());
    info_->heartOfSea = NumberUtils::ToInvariantString(std::max(amount, NumberUtils::BigZero));
}

// ---------------------------------------------------------------- the board
static const MonopolyData* MapOf(int id) {
    const auto& maps = DicStatic::Rows<MonopolyData>();
    auto found = std::ranges::find(maps, id, &MonopolyData::Id);
    return found == maps.end() ? nullptr : &*found;
}
const MonopolyData& AquariumModel::Map() const {
    const MonopolyData* map = MapOf(info_->currentMapId);
    return map ? *map : DicStatic::Rows<MonopolyData>().at(0);  // the first map if the saved id is unknown
}
int AquariumModel::GetCurrentMapId() const { return Map().Id; }
bool AquariumModel::IsLastMap() const { return !MapOf(GetCurrentMapId() + 1); }

void AquariumModel::SetCurrentMapId(int id) {
    if (id == info_->currentMapId || !MapOf(id)) return;
    info_->currentMapId = id;
    info_->currentMapDicePlayedTimes = 0;
    onMapChanged(id);
    EvtDispatcher::Trigger(Events::OnAquariumMapChange);
}

// ---------------------------------------------------------------- animals
static constexpr const char *BiologicalNamePrefix = "AquariumBiologic_", *BiologicalSpriteNamePrefix = "AquariumBiologicAtlas/Marine_life_", *BiologicalSpriteNameSuffix = "_dis";

std::string AquariumModel::NameOf(AquariumBiologicalTypes type) { return Localized(BiologicalNamePrefix + std::string(EnumName(type))); }
std::string AquariumModel::GetBiologicalSprite(AquariumBiologicalTypes type, bool isDis) {
    return BiologicalSpriteNamePrefix + std::string(EnumName(type)) + (isDis ? BiologicalSpriteNameSuffix : "");
}

bool AquariumModel::IsBiologicalTypeUnlocked(AquariumBiologicalTypes type) const { return std::ranges::count(info_->unlockedBiologicalTypesList, type) > 0; }

std::vector<AquariumBiologicalTypes> AquariumModel::WinnableAnimals() const {
    std::vector<AquariumBiologicalTypes> all;
    for (AquariumBiologicalTypes main : info_->unlockedBiologicalTypesList) {
        if (!IsMainFish(main)) continue;
        for (int companion : {1, 2})
            if (auto type = AquariumBiologicalTypes(int(main) + companion); !IsBiologicalTypeUnlocked(type)) all.push_back(type);
    }
    return all;
}

AquariumBiologicalTypes AquariumModel::GetRandomTypes() const {
    std::vector<AquariumBiologicalTypes> all = WinnableAnimals();
    return all.empty() ? AquariumBiologicalTypes::None : all[size_t(Random::Shared().Range(0, int(all.size())))];
}

void AquariumModel::UnlockBiologicalType(AquariumBiologicalTypes type) {
    if (type == AquariumBiologicalTypes::None || IsBiologicalTypeUnlocked(type)) return;
    DebugLog("New Type :{}", EnumName(type));
    info_->unlockedBiologicalTypesList.push_back(type);
    onGetNewBiologicalAction(type);
}

// ---------------------------------------------------------------- tanks
AquariumBuildingModel* AquariumModel::GetAquariumBuildingModelById(int id) const {
    for (const auto& building : buildings_)
        if (building->Id() == id) return building.get();
    return nullptr;
}

BigInteger AquariumModel::TotalIncome() const {
    BigInteger total = 0;
    for (const auto& building : buildings_) total = total + building->GetCurrentIncome();
    return total;
}

BigInteger AquariumModel::AverageIncome() const {
    auto open = std::ranges::count_if(buildings_, [](const auto& building) { return building->IsUnlock(); });
    return open == 0 ? BigInteger(0) : NumberUtils::MultiFloat(TotalIncome(), 1 / float(open));
}

const std::vector<std::shared_ptr<AquariumMissionModel>>& AquariumModel::GetAquariumMissionModels() const { return AquariumMissions::Inst().GetAllMissions(); }
