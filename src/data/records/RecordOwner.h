#pragma once
// What a few records ask of the player before they can name a picture.
#include "core/Kinds.h"
#include "engine/scene/Ref.h"

struct IRecordOwner {
    virtual int GetMachineMaxClickLevel(SeafoodType type) = 0;  // the highest product level of that line
    virtual int GetManagerStar(int managerId) = 0;              // -1 when nobody has this id
    static void Use(Ref<IRecordOwner> owner);
    static IRecordOwner* Get();  // none before the player is there

protected:
    ~IRecordOwner() = default;
};
