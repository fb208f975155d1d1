#pragma once
// More of this machine in the place of a phone: what the store says of the install, and messages from outside, of which none ever
// comes. Both answer from a thread of their own, as such services do.
#include "engine/time/Routine.h"
#include "services/InstallReferrerReporter.h"
#include "services/notifications/CloudNotification.h"

// Runs it so after a while.
Routine OnOtherThread(Tracked& owner, float seconds, std::function<void()> work);

// Its screen, whose upper edge a notch may cover. Older phones don't tell: the game asks them itself.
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

// The token and the topics are kept in the player's store.
class LocalPush : public IPushService {
public:
    void GetToken(std::function<void(std::string)> answer) override;
    void Subscribe(const std::string& topic) override;
    void Unsubscribe(const std::string& topic) override;
    static std::vector<std::string> Topics();
};
