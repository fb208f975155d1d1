#pragma once
// Saves to the cloud every few minutes.
#include "models/neighbours/Neighbour.h"

struct ICloudAutoSave : Tracked {
    virtual void ChangeCheckCloudSave(bool /*isOn*/) {}  // the player may do it himself meanwhile
    virtual void ResetCheckCloudSave() {}                // the minutes are counted anew
};
