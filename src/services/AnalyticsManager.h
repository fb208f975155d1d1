#pragma once
// Hands the game's events to the services that count them; those that aren't ready miss them. The rest of the game reaches it
// through IAnalytics. What was earned goes to two trackers of its own, which keep it until they can be reached.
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

// How the player came: by himself from the store, or through an ad.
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
    void Event(const std::string& eventName, bool haveDay);  // with the days signed up, as they were at the start
    void Event(const std::string& eventName, const std::string& extra);
    void Event(const std::string& eventName, const char* extra) { Event(eventName, std::string(extra)); }
    void LevelStart(int level, int attempt);
    void LevelComplete(int level, int attempt);
    void LevelRestart(int level, int attempt);
    void LevelFail(int level, int attempt);
    void TutorialStart();
    void ActivateApp();
    // These also reach services that aren't ready.
    void AchievedLevel(int level);
    void Purchased(float money, int id);

    void SendSingularEvent(const std::string& eventName, const Json& parameters);
    void SendAdIlrd(const AdIlrd& revenue);
    void SendInAppPurchase(const IAPEventInfo& purchase);
    void FacebookLogPurchase(float amount, const std::string& currency, const Json& parameters);
    bool IsFacebookReady() const;

    void InitAfterUmp();         // the player has been asked for his consent
    void InitAfterFirebaseId();  // twice: his id is known; the remote values are
    bool IsPlayerIdOnItsWay() const;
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
