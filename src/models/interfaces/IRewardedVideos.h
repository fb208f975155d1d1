#pragma once
// Videos that the player watches for a reward. Without a service that shows them, none is ever ready.
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IRewardedVideos : Tracked {
    virtual bool IsRewardADReady() { return false; }
    virtual bool IsOnScreen() { return false; }  // true until the video is closed, also after its reward was paid
    virtual void ShowRewardAD(const std::string& /*placement*/, Callback<void(bool isSeen)> result) { result(false); }
};
