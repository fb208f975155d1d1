#pragma once
// One row of the machine panel: the level of the income or of the speed, the progress to the next jump, and the button that buys a level. While
// the button is held, it continues to buy, but stops before each jump. If the level can't be bought, the button leads to what is missing.
#include "models/UpgradeItemHandler.h"
#include "ui/pieces/UpgradeRow.h"

class EventArgs;

class MachineItem : public UpgradeRow {
public:
    explicit MachineItem(GameObject& row);
    void UpdateUI(OperationType type, UpgradeItemHandler& model, const std::vector<OperationType>& shakeTypes);

private:
    void ShowNext(UpgradeItemHandler& model, int jump);
    bool IsManagerLevelTooLow();
    bool OnClickLvUpBtn() override;
    void OnClickDisBtn() override;
    void OnMachineIncomeEvol(const EventArgs& args);
    OperationType _type = OperationType::InCome;
    Ref<UpgradeItemHandler> _machineModel;
    BigInteger cost;
};
