#pragma once
// Notifies when the network is lost or available again. It ignores changes that last less than a second.
#include "engine/time/Routine.h"

namespace VelmUtils {

class NetworkMonitor : public Tracked {
public:
    static NetworkMonitor& Instance();
    static bool IsNetworkReachable();
    void StartMonitor();
    void StopMonitor();
    Signal<bool> NetworkStatusChanged;

private:
    Routine Watch();
    Routine watch_;
    bool _isNetworkReachableCached = false;
};

}  // namespace VelmUtils
