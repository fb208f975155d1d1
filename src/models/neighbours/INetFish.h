#pragma once
// The net fishing world, as far as models touch it.
#include "models/neighbours/Neighbour.h"

struct INetFish : Tracked {
    virtual bool PauseGame() { return false; }  // true when a game runs: it waits for the player's answer
    virtual int PearlsOf(int /*minutes*/) { return 0; }  // without the player
    virtual void SetFishUnlock(int /*fishId*/) {}
    virtual bool HasUncaughtFish() { return false; }  // a rarer one, for who knows how to fish
};
