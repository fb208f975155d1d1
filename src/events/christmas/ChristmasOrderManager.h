#pragma once
// The order desk of the Christmas village. While the player is in another world, new orders still come, but none is delivered.
#include "missions/IWarehouseContent.h"
#include "missions/OrderManager.h"
#include "ui/pieces/Wallet.h"

class SpecialWarehouseModel;

class ChristmasOrderManager : public OrderManager, public IWarehouseContent {
public:
    static ChristmasOrderManager& Ins();
    GameType GetGameType() const override { return GameType::Christmas; }

    int GetStarValued() override;
    std::string GetOrderValueIcon() override { return Wallet::Of(ePropId::ChristmasMoney).picture; }
    ManagerModel* GetAutoOrderManager() override;
    int AutoOrderRequiredManagerLv() override { return 3; }
    int AutoSelectedInfoIndex() override { return 2; }
    bool ShowAliceADButton() override { return false; }
    bool ShowMarketOrder() override { return false; }

    // ---- warehouse
    IWarehouseContent* GetWarehouseContent() override { return this; }
    Signal<>& OnWarehouseCountChanged() override { return countChanged_; }
    int GetUnlockedMachineCount() override;
    int GetWarehouseCases() override;
    int GetWarehouseMaxCases() override;
    std::vector<std::shared_ptr<IOrderRecipeData>> GetAdapterData() override;

protected:
    WarehouseModel* FindDesk() override;
    int OrdersDone() override;
    void CountOrder() override;
    BigInteger IncomePerMinute() override;
    std::vector<ManagerModel*> Staff() override;

private:
    SpecialWarehouseModel& Model();
    Signal<> countChanged_;
};
