#pragma once
// The registry of all managers. It creates them in a fixed order, starts at most one in each frame, and calls back once all are ready. From
// then on, use its static functions: Mgr::uiMgr()->Add<MapPanel>(). The list of managers is in app/, whose files can include every class.
#include <memory>
#include <vector>

#include "engine/time/Callback.h"
#include "framework/IMgr.h"

namespace CFramework {
class IAssetManager;
class ICacheManager;
class IEffectManager;
class ILoadManager;
class ILocalizationManager;
class INotificationManager;
class IProtoManager;
class IUIManager;
class GameSceneManager;
class RemoteConfigManager;
class WebManager;
}  // namespace CFramework
class AnalyticsManager;
class CloudManager;
class GameADManager;
class GameAudioManager;
class GameSaveManager;
class ResourcesManager;

class Mgr : public Tracked {
public:
    static Mgr& inst();

    // Null until start-up has created the manager. adMgr is created only after the consent flow has ended.
    static CFramework::WebManager* webMgr();
    static CFramework::ILoadManager* loadMgr();
    static CFramework::IAssetManager* assetMgr();
    static CFramework::IProtoManager* protoMgr();
    static GameSaveManager* saveMgr();
    static CFramework::IEffectManager* effectMgr();
    static CFramework::ICacheManager* cacheMgr();
    static CFramework::IUIManager* uiMgr();
    static CFramework::GameSceneManager* sceneMgr();
    static CFramework::ILocalizationManager* localizationMgr();
    static ResourcesManager* resourcesMgr();
    static CFramework::RemoteConfigManager* remoteMgr();
    static GameAudioManager* audioMgr();
    static AnalyticsManager* analyMgr();
    static CFramework::INotificationManager* notificationMgr();
    static CloudManager* cloudMgr();
    static GameADManager* adMgr();

    void Add(std::unique_ptr<IMgr> m);  // managers start in the order in which they are added
    // Calls onInitedCb when all managers are ready, or onFailedCb when one has taken too long, which ends start-up. Does nothing if they
    // are ready already.
    void Init(Callback<void()> onInitedCb, Callback<void()> onFailedCb = {});
    void InitUpdate();
    void AfterUmp();
    void AfterFirebaseId();
    void Dispose();
    static bool inited();

    // Set by app/: the function creates the managers and enters them in Managers().
    static void SetMaker(void (*make)(Mgr&));
    static void SetLaterSteps(void (*consented)(Mgr&), void (*identified)(Mgr&));
    struct Names;
    static Names& Managers();

private:
    static constexpr float MAX_TIMEOUT = 5.0f;
    std::vector<std::unique_ptr<IMgr>> mgrList;
    std::vector<Callback<void()>> onInitedCb;
    Callback<void()> failed_;
    float loadingSec = 0;
    int currentNode = 0, lastInitedNode = -1;
    bool isInited = false;
};

struct Mgr::Names {
    CFramework::WebManager* webMgr = nullptr;
    CFramework::ILoadManager* loadMgr = nullptr;
    CFramework::IAssetManager* assetMgr = nullptr;
    CFramework::IProtoManager* protoMgr = nullptr;
    GameSaveManager* saveMgr = nullptr;
    CFramework::IEffectManager* effectMgr = nullptr;
    CFramework::ICacheManager* cacheMgr = nullptr;
    CFramework::IUIManager* uiMgr = nullptr;
    CFramework::GameSceneManager* sceneMgr = nullptr;
    CFramework::ILocalizationManager* localizationMgr = nullptr;
    ResourcesManager* resourcesMgr = nullptr;
    CFramework::RemoteConfigManager* remoteMgr = nullptr;
    GameAudioManager* audioMgr = nullptr;
    AnalyticsManager* analyMgr = nullptr;
    CFramework::INotificationManager* notificationMgr = nullptr;
    CloudManager* cloudMgr = nullptr;
    GameADManager* adMgr = nullptr;
};

// Waits for another manager, but at most for some seconds.
class HoldOnTool : public IMgr {
public:
    HoldOnTool(float sec, IMgr* target);
    void Init() override;
    bool IsInited() override;
    bool CanSkip() override { return false; }
    void Dispose() override {}
    const char* FullName() const override { return "HoldOnTool"; }

private:
    float holdSec;
    bool isInited = false;
    Ref<IMgr> targetMgr;
};
