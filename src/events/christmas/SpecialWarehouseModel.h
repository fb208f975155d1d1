#pragma once
// The warehouse and order desk of the Christmas village. It stores nine products, three steps for each of three kinds of seafood. Each
// order asks for one of them.
#include "data/records/ChristmasInfo.h"
#include "models/WarehouseModel.h"

class SpecialWarehouseModel : public WarehouseModel {
public:
    explicit SpecialWarehouseModel(ChristmasInfo& world);

    OrderInfo GetNewOrderInfo(bool isBlue, int count) override;
    float GetOrderCD() override;
    void SetOrderState(EOrderState state) override;
    void SetWarehouseCasesInfo(std::vector<int> cases) override;
    size_t IndexOf(SeafoodType seafood, ProcessType stage) const override { return size_t(3 * int(ToSpecialType(seafood)) + int(stage) - 1); }

private:
    ChristmasInfo& world_;
};
