#pragma once
// Once in the life of an installation the store is asked how the player found the game, and the answer is counted.
#include <functional>
#include <string>

#include "models/interfaces/Service.h"

// The store's own service. Its answer comes on any thread; none when it failed.
struct IInstallReferrer : Tracked {
    virtual void RequestInstallReferrer(std::function<void(std::string)> answer) { answer(""); }
};

namespace InstallReferrerReporter {
void SetInstallReferrer();
}
