#pragma once
// What records need from the player's model. PlayerModel implements it.
#include "core/Kinds.h"
#include "engine/scene/Ref.h"

struct IRecordOwner {
    virtual int GetMachineMaxClickLevel(SeafoodType type) = 0;  // highest product level of the seafood's line
    virtual int GetManagerStar(int managerId) = 0;              // -1 if there is no such manager
    static void Use(Ref<IRecordOwner> owner);
    static IRecordOwner* Get();  // null before the player's model exists

protected:
    ~IRecordOwner() = default;
};
