#pragma once
// Videos that the player watches for a reward. None is ready until GameADManager has started.
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IRewardedVideos : Tracked {
    virtual bool IsRewardADReady() { return false; }
    virtual bool IsOnScreen() { return false; }  // whether a video is open, even if its reward was paid
    virtual void ShowRewardAD(const std::string& /*placement*/, Callback<void(bool isSeen)> result) { result(false); }
};
