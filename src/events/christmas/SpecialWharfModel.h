#pragma once
// A wharf of the Christmas village with its ship. It can't be bought: the first one is open from the start, and each of the others opens
// with a machine.
#include "data/tables/Const.h"
#include "data/tables/EventRows.h"
#include "models/WharfModel.h"
#include "ui/pieces/Wallet.h"

class SpecialWharfModel : public WharfModel {
public:
    SpecialWharfModel(WharfInfo& info, const ChristmasWharfData& row) : WharfModel(info, &row), row_(row) {}

    int GetUnlockMachineId() const { return row_.UnlockMachineId; }
    GameType GetGameType() override { return GameType::Christmas; }
    SeafoodType GetGenerateSeafoodType() const override { return ToSeafoodType(SpecialSeafoodType(data->Type - 1)); }
    LevelTable::Levels GetShipChangeLv() const override { return Const::ShipChangeLv; }

    std::string GetTittle() override;
    std::string GetIconSprite() override;
    std::string GetShipPicture() const override;
    std::string GetMoneySprite() override { return Wallet::Of(ePropId::ChristmasMoney).picture; }
    std::string GetAmountItemDesc() override;
    int GetCurrentShipAppearanceJumpLv() override { return 0; }
    int GetNextShipAppearanceJumpLv() override;
    bool NeedJumpBeforeStop() override { return false; }

protected:
    ManagerModel* FindManager() override;
    void OnLoadUpgraded() override;

private:
    const ChristmasWharfData& row_;
};
