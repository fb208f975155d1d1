/*
 * Works out the stars, looks, prices and opening rules of one ride from its table row and its
 * saved level. Level and pieces stay in the player's record and are looked up by index on each
 * access, so a replaced record takes effect without making the ride anew. A level-up is paid in
 * blocks if StarEvolveLv lists the next level, and in coins otherwise. Currency and amount both
 * ask NextIsBlocksLv(), which keeps them matched.
 */
#include "events/park/LegoLandMachineModel.h"

#include "core/SeafoodActionCaller.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/Const.h"
#include "data/tables/EventRows.h"
#include "engine/text/FillText.h"
#include "events/park/LegoLandModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/Wallet.h"

// The row is kept by reference, so the table must outlive the ride.
LegoLandMachineModel::LegoLandMachineModel(size_t index, const LegoMachineData& row)
    : EventBuildingModel(GameType::LegoLand, eManagerType::LegoLand, Rules::Of(row)), index_(index), row_(row) {}

// The reference points into the record, so writing to it changes the saved level. Don't keep it
// across a change of record.
int& LegoLandMachineModel::Level() const { return LegoLandModel::Inst().Info().machines.at(index_).level; }

// ---------------------------------------------------------------- stars and looks
int LegoLandMachineModel::StarLv() const { return IsMaxLv() ? 4 : LevelTable::CountReached(row_.StarEvolveLv, Lv()); }
int LegoLandMachineModel::NextStarLv() const { return LevelTable::GetNextJumpLv(row_.StarEvolveLv, Lv(), MaxLv()); }
// With the steps 1, 50 and 100, level 0 gives 0, level 49 gives 1, level 50 gives 2 and level 100
// gives 3.
int LegoLandMachineModel::CurrentAppearanceLevel() const { return LevelTable::CountReached(AppearanceLevels, Lv()); }

// ---------------------------------------------------------------- prices
bool LegoLandMachineModel::NextIsBlocksLv() const { return LevelTable::Holds(row_.StarEvolveLv, Lv() + 1); }
int LegoLandMachineModel::GetUnlockBlockCost() const { return LevelTable::Entry(row_.BlockCost, 0); }
// Entry 0 of BlockCost opens the ride and entry n pays for star n: a ride with one star reads
// entry 2. Above the last star level the result is 0.
int LegoLandMachineModel::GetCurrentUpgradeBlockCost() const {
    if (!IsUnlock()) return GetUnlockBlockCost();
    return row_.StarEvolveLv.empty() || Lv() > row_.StarEvolveLv.back() ? 0 : LevelTable::Entry(row_.BlockCost, StarLv() + 1);
}
ePropId LegoLandMachineModel::CostKind() const { return NextIsBlocksLv() ? ePropId::LegoLandBlocks : ePropId::LegoLandMoney; }
BigInteger LegoLandMachineModel::GetCurrentLvUpCost() const {
    // GetCurrentUpgradeCost() names the base class explicitly, so it doesn't come back to this
    // override.
    return NextIsBlocksLv() ? BigInteger(GetCurrentUpgradeBlockCost()) : GetCurrentUpgradeCost();
}
// The buff is added to 1, so a value of 0.25 gives the factor 1.25.
float LegoLandMachineModel::IncomeFactor() const { return 1 + LegoLandModel::Inst().GetBuffValue(LegoLandTokenModel::Ability::MachineIncome); }

int LegoLandMachineModel::Piece() const { return LegoLandModel::Inst().Info().machines.at(index_).piece; }
void LegoLandMachineModel::SetMachinePiece(int count) {
    if (count < 0 || count == Piece()) return;
    LegoLandModel::Inst().Info().machines.at(index_).piece = count;
    onMachinePieceChanged();
}

// A level of 0 before the change means that the ride has just been opened; then both the unlock
// and the upgrade are reported. Going from 49 to 50 changes the look from 1 to 2 and fires the
// signal, going from 50 to 51 doesn't.
void LegoLandMachineModel::Announce(int before) {
    Service<IAnalytics>().LevelReached(FillText(Const::LegoLand_UpgradeMachine, Id()), Lv());
    SeafoodActionCaller& news = SeafoodActionCaller::Instance();
    if (before == 0) news.OnLegoLandMachineUnlock(Id());
    news.OnLegoLandMachineUpgrade(Id());
    if (int look = CurrentAppearanceLevel(); look != LevelTable::CountReached(AppearanceLevels, before)) onMachineAppearanceChanged(look);
}

// ---------------------------------------------------------------- locked ride
std::string LegoLandMachineModel::GetTittle() { return Localized(fmt::format("LegoLand_Machine_{}", Id())); }
std::string LegoLandMachineModel::GetMachineIcon() { return fmt::format("LegoLandMachineAtlas/{}_Lv1", Id()); }
bool LegoLandMachineModel::CanUnlock() { return GetExtraBoolInfo() && EventBuildingModel::CanUnlock(); }
bool LegoLandMachineModel::GetExtraBoolInfo() { return Wallet::Of(ePropId::LegoLandBlocks).Has(GetUnlockBlockCost()); }
std::string LegoLandMachineModel::GetExtraSpriteInfo() { return Wallet::Of(ePropId::LegoLandBlocks).picture; }
std::string LegoLandMachineModel::GetCostStr() { return Wallet::Of(ePropId::LegoLandMoney).PriceText(GetUnlockCost()); }
std::string LegoLandMachineModel::GetExtraStringInfo() { return Wallet::Of(ePropId::LegoLandBlocks).PriceText(GetUnlockBlockCost()); }

// Adds the blocks to what the base class takes. CanUnlock() is where the blocks are checked; here
// they are just paid.
void LegoLandMachineModel::PayUnlock() {
    EventBuildingModel::PayUnlock();
    Wallet::Of(ePropId::LegoLandBlocks).Pay(GetUnlockBlockCost());
}

bool LegoLandMachineModel::OnClickBuyMoney() {
    // If the blocks suffice, only coins can be what the player came for; otherwise blocks are
    // offered first.
    if (GetExtraBoolInfo()) OpenShop("LegoCash1", "LegoLandMachineBuildPanelCash");
    else OpenShop("LegoBlock1", "LegoLandMachineBuildPanelBlock");
    return true;
}
