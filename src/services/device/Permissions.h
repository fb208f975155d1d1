#pragma once
// What the player allows the game on his phone. Whoever waits for a permission hears when it is given.
#include <map>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

namespace VelmUtils {

class Permissions : public Tracked {
public:
    enum class Permission { Notification = 1, AdvertisingId };
    static Permissions& Instance();
    void HasPermission(Permission permission, Callback<void(bool)> onResult);
    void RequestPermission(Permission permission, Callback<void(bool)> onResult = {});
    void ObservePermissionGranted(Permission permission, Callback<void()> onGranted);
    void UnobservePermissionGranted(Permission permission, const Callback<void()>& onGranted);  // once, when he asked twice

private:
    std::map<Permission, std::vector<Callback<void()>>> _grantedPermissionToObservers;
};

// The phone's own question. Nobody behind it: everything is allowed.
struct IPermissionService : Tracked {
    virtual void HasPermission(Permissions::Permission, Callback<void(bool)> onResult) { onResult(true); }
    virtual void RequestPermission(Permissions::Permission, Callback<void(bool)> onResult) { onResult(true); }
};

}  // namespace VelmUtils
