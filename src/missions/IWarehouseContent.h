#pragma once
// The stock of a world's warehouse and its capacity, for the order panel.
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Callback.h"

// A product that the warehouse can store. If a machine makes it and it is also a Recipe, a tap in the order panel opens its details.
struct IOrderRecipeData {
    virtual ~IOrderRecipeData() = default;
    virtual bool IsUnlock() const = 0;            // whether a machine makes the product
    virtual int Count() const = 0;                // number of the product's crates
    virtual Signal<int>& OnDataChange() = 0;      // [new number of the product's crates]
    virtual std::string GetNormalBg() const = 0;  // name of the product's sprite
    virtual std::string GetDisBg() const = 0;     // name of the product's grey sprite
};

struct IWarehouseContent {
    virtual Signal<>& OnWarehouseCountChanged() = 0;
    virtual int GetUnlockedMachineCount() = 0;
    virtual int GetWarehouseCases() = 0;
    virtual int GetWarehouseMaxCases() = 0;  // capacity in crates, for all products together
    virtual std::vector<std::shared_ptr<IOrderRecipeData>> GetAdapterData() = 0;

protected:
    ~IWarehouseContent() = default;
};
