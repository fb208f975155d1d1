#pragma once
// What lies in a world's warehouse, as the order panel shows it against its room.
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Callback.h"

// One product of it. A recipe also opens its details.
struct IOrderRecipeData {
    virtual ~IOrderRecipeData() = default;
    virtual bool IsUnlock() const = 0;            // some machine makes it
    virtual int Count() const = 0;                // boxes of it
    virtual Signal<int>& OnDataChange() = 0;      // so many are there now
    virtual std::string GetNormalBg() const = 0;  // its picture
    virtual std::string GetDisBg() const = 0;     // the same in grey
};

struct IWarehouseContent {
    virtual Signal<>& OnWarehouseCountChanged() = 0;
    virtual int GetUnlockedMachineCount() = 0;
    virtual int GetWarehouseCases() = 0;
    virtual int GetWarehouseMaxCases() = 0;       // for all that is made
    virtual std::vector<std::shared_ptr<IOrderRecipeData>> GetAdapterData() = 0;

protected:
    ~IWarehouseContent() = default;
};
