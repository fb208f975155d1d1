#pragma once
// Asks the store how the player found the game, once for each installation, and sends the answer to analytics.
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
