#pragma once
// The factory of the Christmas village: its nine machines, three wharves and its warehouse, over the player's record.
#include "events/christmas/SpecialWarehouseModel.h"
#include "models/RoomModel.h"

class SpecialRoomModel : public RoomModel {
public:
    explicit SpecialRoomModel(ChristmasInfo& world);
    void UpdateInfo() final;
    MachineModel* GetMachineModelByTypeAndPos(SpecialSeafoodType seafood, int position) const;  // in its line, from 0; or none
    SpecialWarehouseModel& Warehouse() { return warehouse_; }

private:
    SpecialWarehouseModel warehouse_;
};
