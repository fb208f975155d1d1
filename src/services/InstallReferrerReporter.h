#pragma once
// Asks the store once how the player found the game, and sends the answer to analytics.
#include <functional>
#include <string>

#include "models/interfaces/Service.h"

// The store's service. It may call `answer` on any thread; an empty text means that it failed.
struct IInstallReferrer : Tracked {
    virtual void RequestInstallReferrer(std::function<void(std::string)> answer) { answer(""); }
};

namespace InstallReferrerReporter {
void SetInstallReferrer();
}
