#pragma once
// The order desk of the Christmas village. It goes on while the player is elsewhere.
#include "missions/OrderManager.h"

class SpecialWarehouseModel;

class ChristmasOrderManager : public OrderManager {
public:
    static ChristmasOrderManager& Ins();
    GameType GetGameType() const override { return GameType::Christmas; }

    int GetStarValued() override;
    std::string GetOrderValueIcon() override { return "Common/ic_money_christmas"; }
    ManagerModel* GetAutoOrderManager() override;
    int AutoOrderRequiredManagerLv() override { return 3; }
    int AutoSelectedInfoIndex() override { return 2; }
    bool ShowAliceADButton() override { return false; }
    bool ShowMarketOrder() override { return false; }
    std::vector<Stored> Stock() override;
    int StockRoom() override;

protected:
    WarehouseModel* FindDesk() override;
    int OrdersDone() override;
    void CountOrder() override;
    BigInteger IncomePerMinute() override;
    std::vector<ManagerModel*> Staff() override;

private:
    SpecialWarehouseModel& Model();
};
