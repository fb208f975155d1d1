#pragma once
// The warehouse's heap of one seafood, with a sign that counts it.
#include "world/logistics/CrateStackCom.h"

class WarehouseHeapInfoCom;

class WareHouseHeapCom : public CrateStackCom {
    LISTED
public:
    void Init(SeafoodType type, int casesCount);
    void AddCases() { Add(type_); }  // one more, if there is room

protected:
    void Refresh() override;  // the sign shows while a machine makes this seafood

private:
    SeafoodType type_ = SeafoodType::Salmon;
    Ref<WarehouseHeapInfoCom> info_;
};
