#include "events/christmas/ChristmasWareHouseCom.h"

#include "engine/data/Fields.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/christmas/SpecialRoomModel.h"

FIELDS_OF(ChristmasWareHouseCom, WareHouseCom)

OrderManager& ChristmasWareHouseCom::Desk() const { return ChristmasOrderManager::Ins(); }
WarehouseModel* ChristmasWareHouseCom::FindModel() const { return &SpecialRoomModel::Current()->Warehouse(); }
std::vector<WareHouseCom::Product> ChristmasWareHouseCom::Products() const {
    std::vector<Product> products;
    for (SpecialSeafoodType kind : EnumValues<SpecialSeafoodType>())
        for (ProcessType stage : {ProcessType::Processed, ProcessType::DoubleProcessed, ProcessType::TripleProcessed})
            products.push_back({ToSeafoodType(kind), stage});
    return products;
}
