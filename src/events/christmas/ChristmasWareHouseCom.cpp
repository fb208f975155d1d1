#include "events/christmas/ChristmasWareHouseCom.h"

#include "engine/data/Fields.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/WareHouseHeapCom.h"

FIELDS_OF(ChristmasWareHouseCom, WareHouseCom)

void ChristmasWareHouseCom::OnClick() { Desk().OpenPanel(); }

OrderManager& ChristmasWareHouseCom::Desk() const { return ChristmasOrderManager::Ins(); }
WarehouseModel* ChristmasWareHouseCom::FindModel() const { return DataStatic::player()->GetChristmasWarehouseModel(); }
std::vector<WareHouseCom::Product> ChristmasWareHouseCom::Products() const {
    std::vector<Product> products;
    for (SpecialSeafoodType kind : EnumValues<SpecialSeafoodType>())
        for (ProcessType stage : {ProcessType::Processed, ProcessType::DoubleProcessed, ProcessType::TripleProcessed})
            products.push_back({ToSeafoodType(kind), stage});
    return products;
}

std::pair<SpecialSeafoodType, ProcessType> ChristmasWareHouseCom::GetMostCasesSeafoodType() const {
    auto free = [this](const Product& product) {
        const WareHouseHeapCom* heap = Heap(product.seafood, product.stage);
        return heap ? heap->RealCaseCount() : 0;
    };
    std::vector<Product> products = Products();
    const Product& most = *std::ranges::max_element(products, {}, free);
    return {ToSpecialType(most.seafood), most.stage};
}
