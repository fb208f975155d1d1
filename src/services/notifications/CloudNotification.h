#pragma once
// Messages from outside: the service knows this device by a token, and it gets what is sent to its region, language and time zone.
#include <functional>
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

struct IPushService : Tracked {
    // Answers on any thread: with an empty text when it failed, and again whenever there is a new one.
    virtual void GetToken(std::function<void(std::string)> /*answer*/) {}
    virtual void Subscribe(const std::string& /*topic*/) {}
    virtual void Unsubscribe(const std::string& /*topic*/) {}
    Signal<const std::string&> Received;  // a message, by its sender
};

class CloudNotification : public Tracked {
public:
    static CloudNotification& Instance();
    void Initialize();                             // once
    void OnTokenReceived(const std::string& token);  // also by itself, when the service has a new one
    static std::string Token();
    static void UnsubscribeFirebaseTopic(const std::string& topic);

    static std::string RegionTopic(const std::string& region);
    static std::string LanguageTopic(const std::string& isoCode, const std::string& region);
    static std::string TimezoneTopic(int minutesEastOfUtc);

private:
    void OnMessageReceived(const std::string& sender);
    bool isAsked_ = false, _initialized = false;
};
