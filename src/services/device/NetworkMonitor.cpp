#include "services/device/NetworkMonitor.h"

#include "engine/Context.h"
#include "engine/platform/Device.h"

namespace VelmUtils {

NetworkMonitor& NetworkMonitor::Instance() { return Context::Of<NetworkMonitor>(); }
bool NetworkMonitor::IsNetworkReachable() { return Device::NetworkReachable(); }

void NetworkMonitor::StartMonitor() {
    Log::Info("==> StartMonitor");
    _isNetworkReachableCached = IsNetworkReachable();
    watch_.Stop();
    watch_ = Watch();
}

void NetworkMonitor::StopMonitor() {
    Log::Info("==> StopMonitor");
    watch_.Stop();
}

Routine NetworkMonitor::Watch() {
    for (;;) {
        co_await Milliseconds(250);
        if (IsNetworkReachable() == _isNetworkReachableCached) continue;
        co_await Milliseconds(1000);
        bool isReachable = IsNetworkReachable();
        if (isReachable == _isNetworkReachableCached) continue;
        Log::Info("==> Network reachability changed, {} -> {}", _isNetworkReachableCached, isReachable);
        _isNetworkReachableCached = isReachable;
        NetworkStatusChanged(isReachable);
    }
}

}  // namespace VelmUtils
