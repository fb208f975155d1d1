#include "services/analytics/FirebaseInstance.h"

#include "engine/Context.h"
#include "engine/Log.h"
#include "framework/MainLoop.h"
#include "services/analytics/ITrackingServices.h"

namespace {
struct Connection : Tracked {
    bool hasStart = false, isIniting = false, available = false;
    Signal<bool> initCb;

    void OnChecked(bool isAvailable) {
        isIniting = false;
        available = isAvailable;
        if (!available) Log::Error("The analytics service isn't available");
        initCb(available);
    }
};
Connection& TheConnection() { return Context::Of<Connection>(); }
}  // namespace

void FirebaseInstance::Init() {
    Connection& connection = TheConnection();
    if (std::exchange(connection.hasStart, true)) return;
    connection.isIniting = true;
    Ref<Connection> self = &connection;
    Service<ITrackingServices>().CheckAnalytics([self](bool isAvailable) {
        MainLoop::Post([self, isAvailable] {
            if (self) self->OnChecked(isAvailable);
        });
    });
}

void FirebaseInstance::InitIfOK(Callback<void(bool)> cb) {
    Init();
    Connection& connection = TheConnection();
    if (connection.isIniting) connection.initCb.Add(std::move(cb));
    else cb(connection.available);
}

void FirebaseInstance::RemoveCb(const Callback<void(bool)>& cb) { TheConnection().initCb.Remove(cb); }
