#include "engine/net/Net.h"

#include "engine/Context.h"
#include "engine/net/Downloads.h"
#include "engine/net/Http.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"

namespace {
struct Connections {
    Http http;
    ::Files folder{Device::PlayerFolder()};
    Downloads downloads{http, folder};
};
struct Holder {
    std::unique_ptr<Connections> held;  // most runs never need a thread for it
};

Connections& TheConnections() {
    auto& held = Context::Of<Holder>().held;
    if (!held) {
        held = std::make_unique<Connections>();
        held->http.SetReachable(Device::NetworkReachable());
    }
    return *held;
}
}  // namespace

Http& Net::Web() { return TheConnections().http; }
Downloads& Net::Files() { return TheConnections().downloads; }

void Net::Step() {
    auto& held = Context::Of<Holder>().held;
    if (!held) return;
    held->http.SetReachable(Device::NetworkReachable());
    held->http.Pump();
}
