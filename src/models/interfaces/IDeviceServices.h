#pragma once
// The device's ids and its permission for notifications.
#include <string>

#include "models/interfaces/Service.h"

struct IDeviceServices : Tracked {
    virtual std::string AdId() { return "DEFAULT"; }
    virtual std::string DeviceId() { return "DEFAULT"; }
    virtual bool HasNotificationPermission() { return true; }
    virtual void AskForNotificationPermission() {}
};
