#include "spare/web/Net.h"

#include "engine/Context.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "spare/web/Downloads.h"
#include "spare/web/Http.h"

namespace {
struct Connections {
    Http http;
    ::Files folder{Device::PlayerFolder()};
    Downloads downloads{http, folder};

    Connections() { Step(); }
    // Runs once a frame, from the first use of the web on.
    void Step() {
        http.SetReachable(Device::NetworkReachable());
        http.Pump();
        MainThread::Post([this] { Step(); });
    }
};
}  // namespace

Http& Net::Web() { return Context::Of<Connections>().http; }
Downloads& Net::Files() { return Context::Of<Connections>().downloads; }
