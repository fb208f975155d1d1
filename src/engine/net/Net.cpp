#include "engine/net/Net.h"

#include "engine/Context.h"
#include "engine/net/Downloads.h"
#include "engine/net/Http.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"

namespace {
struct Held {
    Http http;
    ::Files folder{Device::PlayerFolder()};
    Downloads downloads{http, folder};
};
struct Holder {
    std::unique_ptr<Held> held;  // most runs never need a thread for it
};

Held& Get() {
    auto& held = Context::Of<Holder>().held;
    if (!held) {
        held = std::make_unique<Held>();
        held->http.SetReachable(Device::NetworkReachable());
    }
    return *held;
}
}  // namespace

Http& Net::Web() { return Get().http; }
Downloads& Net::Files() { return Get().downloads; }

void Net::Step() {
    auto& held = Context::Of<Holder>().held;
    if (!held) return;
    held->http.SetReachable(Device::NetworkReachable());
    held->http.Pump();
}
