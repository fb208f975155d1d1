#pragma once
// The permissions that the player gives the game on a phone. Observers are notified when a permission is granted.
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
    // Removes one entry, even if the same callback was added twice.
    void UnobservePermissionGranted(Permission permission, const Callback<void()>& onGranted);

private:
    std::map<Permission, std::vector<Callback<void()>>> _grantedPermissionToObservers;
};

// The phone's permission dialog. In this default implementation everything is permitted.
struct IPermissionService : Tracked {
    virtual void HasPermission(Permissions::Permission, Callback<void(bool)> onResult) { onResult(true); }
    virtual void RequestPermission(Permissions::Permission, Callback<void(bool)> onResult) { onResult(true); }
};

}  // namespace VelmUtils
