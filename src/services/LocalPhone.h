#pragma once
// Local replacements for some services of a phone: its screen, the store's information about the installation, and push messages, of which
// none ever arrives. The services call back on another thread, as the real ones do.
#include "engine/time/Routine.h"
#include "services/InstallReferrerReporter.h"
#include "services/notifications/CloudNotification.h"

// Runs `work` on another thread after `seconds`.
Routine OnOtherThread(Tracked& owner, float seconds, std::function<void()> work);

// Reports the part of the screen that no notch covers. Phones up to API level 27 don't report it; AppUtils::GetAndroidSafeArea() handles them.
class LocalScreen : public Tracked {
public:
    void Begin();

private:
    void Fit();
};

class LocalInstallReferrer : public IInstallReferrer {
public:
    void RequestInstallReferrer(std::function<void(std::string)> answer) override;
};

// The push service. Its token and topics are saved in Storage::Player().
class LocalPush : public IPushService {
public:
    void GetToken(std::function<void(std::string)> answer) override;
    void Subscribe(const std::string& topic) override;
    void Unsubscribe(const std::string& topic) override;
    static std::vector<std::string> Topics();
};
