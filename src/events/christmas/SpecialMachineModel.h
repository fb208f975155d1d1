#pragma once
// A machine of the Christmas village. Each makes the product of its step in the line, and earns Christmas coins. Its own manager, the
// shop's Santa and income buffs increase its income; the harbour's chapter, town and managers don't.
#include "data/tables/EventRows.h"
#include "models/MachineModel.h"
#include "ui/pieces/Wallet.h"

class SpecialMachineModel : public MachineModel {
public:
    SpecialMachineModel(MachineInfo& info, const ChristmasMachineData& row) : MachineModel(info, &row), row_(row) {}

    MachineModel* PreMachineModel() override;
    WharfModel* Wharf() override;
    GameType GetGameType() override { return GameType::Christmas; }
    SeafoodType GetSeaFoodType() const override { return ToSeafoodType(SpecialSeafoodType(data->Type - 1)); }
    int GetCurrentLv() const override { return data->Number; }
    int GetCurrentAppearanceLv() const override { return 2 * data->Number - 1; }
    bool BringsProduct(int) override { return false; }
    int IncomeMaxLv() const override { return data->IncomeMaxLevel; }
    int SpeedMaxLv() const override { return data->NeedTimeMaxLevel; }
    int GetNeedFishCount() override { return GetCurrentCaseGenerateTimes() * row_.NeedFishAmount; }
    BigInteger GetCurrentIncome() override;
    BigInteger WithBuffs(const BigInteger& income) const override;
    void SetUnlocked(bool value) override;
    std::unique_ptr<MachineModel> ModelFor(MachineInfo& record) const override { return std::make_unique<SpecialMachineModel>(record, row_); }

    std::string ProfitIconImg() override { return Wallet::Of(ePropId::ChristmasMoney).picture; }
    std::string GetCostIcon() override { return Wallet::Of(ePropId::ChristmasMoney).picture; }
    std::string ItemIconImg() override;
    std::string GetMachineIcon() override;
    std::string IconStr(OperationType type) override;
    std::string InfoDesStr(OperationType type) override;

protected:
    ManagerModel* FindManager() override;
    const char* IconAtlas() const override { return "ChristmasSeafoodIcon"; }
    BigInteger Discounted(const BigInteger& price) const override { return price; }
    void ReportLevel(OperationType type, const Json& parameters) override;
    void OnUpgraded(OperationType type) override;

private:
    const ChristmasMachineData& row_;
};
