#pragma once
// The factory of the Christmas village: nine machines, three wharves and a warehouse. It refers to the player's record.
#include "events/christmas/SpecialWarehouseModel.h"
#include "models/RoomModel.h"

class SpecialRoomModel : public RoomModel {
public:
    explicit SpecialRoomModel(ChristmasInfo& world);
    void UpdateInfo() final;
    // `position`: from 0 in its line; null if there is no such machine.
    MachineModel* GetMachineModelByTypeAndPos(SpecialSeafoodType seafood, int position) const;
    SpecialWarehouseModel& Warehouse() { return warehouse_; }

private:
    SpecialWarehouseModel warehouse_;
};
