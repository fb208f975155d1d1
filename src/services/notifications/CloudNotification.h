#pragma once
// Push messages. The push service identifies this device by a token. The game subscribes to the topics of its language and of the device's
// region and time zone.
#include <functional>
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IPushService : Tracked {
    // Calls `answer` with each new token, or with an empty text after a failure. The call may come on any thread.
    virtual void GetToken(std::function<void(std::string)> /*answer*/) {}
    virtual void Subscribe(const std::string& /*topic*/) {}
    virtual void Unsubscribe(const std::string& /*topic*/) {}
    Signal<const std::string&> Received;  // [sender of the message]
};

class CloudNotification : public Tracked {
public:
    static CloudNotification& Instance();
    void Initialize();                               // only the first call has an effect
    void OnTokenReceived(const std::string& token);  // uses the first token of a session, and ignores later ones
    static std::string Token();
    static void UnsubscribeFirebaseTopic(const std::string& topic);

    static std::string RegionTopic(const std::string& region);
    static std::string LanguageTopic(const std::string& isoCode, const std::string& region);
    static std::string TimezoneTopic(int minutesEastOfUtc);

private:
    void OnMessageReceived(const std::string& sender);
    bool isAsked_ = false, _initialized = false;
};
