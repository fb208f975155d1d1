#pragma once
// What others ask of whoever keeps this device's game and the cloud's together while it is played.
#include "models/neighbours/Neighbour.h"

struct CloudSaveData;

struct ICloudAutoSave : Tracked {
    virtual void ChangeCheckCloudSave(bool /*isOn*/) {}  // the player may do it himself meanwhile
    virtual void ResetCheckCloudSave() {}                // the minutes are counted anew
    virtual void SaveSoon() {}                           // within a second, or as soon as the network is there
    virtual void TakeOver(const CloudSaveData& /*game*/) {}  // in place of the one that is being played
};
