#pragma once
// Tells when the network has gone or come back. What lasts less than a second isn't told.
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
