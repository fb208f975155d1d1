#pragma once
// Sends the game's events and revenue to the analytics services. Services that aren't ready miss most of them, but SingularTrackHandler
// keeps what it gets until it has started. Most code uses IAnalytics instead.
#include <memory>
#include <vector>

#include "core/CountDownLatch.h"
#include "engine/data/Json.h"
#include "framework/IMgr.h"
#include "models/interfaces/IAnalytics.h"

class AdjustHandler;
class BaseAnalytics;
class FacebookHandler;
class FirebaseHandler;
class SingularTrackHandler;
class TikTokTrackHandler;
struct AdIlrd;
struct IAPEventInfo;

// How the player found the game: in the store (GP), or through an ad.
enum class eInstallRef { None = -1, GP, AD };

class AnalyticsManager : public IMgr {
public:
    AnalyticsManager();
    ~AnalyticsManager() override;
    void Init() override;
    bool IsInited() override { return true; }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "AnalyticsManager"; }

    void Event(const std::string& eventName, const Json& parameters = Json::Object());
    void Event(const std::string& eventName, bool haveDay);  // haveDay: adds the day of the gift calendar, as it was when the game started
    void Event(const std::string& eventName, const std::string& extra);
    void Event(const std::string& eventName, const char* extra) { Event(eventName, std::string(extra)); }
    void LevelStart(int level, int attempt);
    void LevelComplete(int level, int attempt);
    void LevelRestart(int level, int attempt);
    void LevelFail(int level, int attempt);
    void TutorialStart();
    void ActivateApp();
    // The functions from here to SendInAppPurchase() also call services that aren't ready. The functions above, and FacebookLogPurchase(),
    // skip such services.
    void AchievedLevel(int level);
    void Purchased(float money, int id);

    void SendSingularEvent(const std::string& eventName, const Json& parameters);
    void SendAdIlrd(const AdIlrd& revenue);
    void SendInAppPurchase(const IAPEventInfo& purchase);
    void FacebookLogPurchase(float amount, const std::string& currency, const Json& parameters);
    bool IsFacebookReady() const;

    void InitAfterUmp();         // call it when the consent flow has ended
    void InitAfterFirebaseId();  // call it twice: when the player's id is known, and when the remote values are known
    bool IsPlayerIdPending() const;
    eInstallRef GetInstallRef() const { return _installRef; }
    const std::string& GetCampaign() const { return _campaign; }

private:
    struct Entry : IAnalytics {
        explicit Entry(AnalyticsManager& m) : manager(m) {}
        void Event(const std::string& name, const Json& parameters) override { manager.Event(name, parameters); }
        void EventOfDay(const std::string& name) override { manager.Event(name, true); }
        void EventWith(const std::string& name, const std::string& extra) override { manager.Event(name, extra); }
        AnalyticsManager& manager;
    } entry_{*this};
    template <class... A>
    void NotifyReady(void (BaseAnalytics::*event)(A...), A... details);
    void OnAttributed(const std::string& network, const std::string& campaign);
    void InitSingularHandler();

    std::unique_ptr<FirebaseHandler> firebaseHandler;
    std::unique_ptr<FacebookHandler> facebookHandler;
    std::unique_ptr<TikTokTrackHandler> tikTokHandler;
    std::unique_ptr<SingularTrackHandler> singularHandler;
    std::unique_ptr<AdjustHandler> adjustHandler;
    std::vector<BaseAnalytics*> analyticses;
    CountDownLatch singularCountDownLatch;
    eInstallRef _installRef = eInstallRef::None;
    std::string _campaign;
    int _signupDays = 0;
};
