#pragma once
// Gives tests the village's factory as a service, with the player's record.
#include "data/records/PlayerInfo.h"
#include "events/christmas/SpecialRoomModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IChristmas.h"

struct VillageWorld : IChristmas {
    VillageWorld() : room(DataStatic::player()->Info().christmasInfo) { SetService<IChristmas>(this); }
    std::vector<RoomModel*> RoomModels() override { return {&room}; }
    WarehouseModel* GetWarehouseModel() override { return &room.Warehouse(); }
    SpecialRoomModel room;
};
