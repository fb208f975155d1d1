#include "app/boot/Managers.h"

#include "data/records/SaveManager.h"
#include "data/records/SaveStatic.h"
#include "data/tables/StaticProtoDataManager.h"
#include "engine/platform/Device.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/NotificationManager.h"
#include "framework/RemoteConfigManager.h"
#include "framework/assets/AssetManager.h"
#include "framework/assets/EffectManager.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/text/LocalizationManager.h"
#include "framework/ui/UIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IPhone.h"
#include "services/AnalyticsManager.h"
#include "services/analytics/FirebaseInstance.h"
#include "services/cloud/CloudManager.h"
#include "services/cloud/LocalGamesService.h"
#include "spare/web/CacheManager.h"
#include "spare/web/LoadManager.h"
#include "spare/web/WebManager.h"
#include "world/production/ResourcesManager.h"

namespace {
// Loads and saves the player's sound settings for the audio manager.
class PlayerSounds : public ISoundSettings {
public:
    SoundSettings Load() override {
        return {SaveStatic::GetSettinginfoSound(), SaveStatic::GetSettinginfoBgm(), SaveStatic::GetSettinginfoSoundAdjust(), SaveStatic::GetSettinginfoBgmAdjust()};
    }
    void Save(const SoundSettings& settings) override {
        SaveStatic::SaveSettinginfoSound(settings.sound);
        SaveStatic::SaveSettinginfoBgm(settings.bgm);
        SaveStatic::SaveSettinginfoSoundAdjust(settings.soundAdjust);
        SaveStatic::SaveSettinginfoBgmAdjust(settings.bgmAdjust);
        SaveStatic::SaveSettingInfo();
    }
};

// Fetches the remote configuration once it is known whether the analytics service is available.
class RemoteConfig : public IRemoteConfigService {
public:
    void Fetch(std::function<void()> done) override {
        FirebaseInstance::InitIfOK({NoOwner, [service = service_, done] { service->Fetch(done); }});
    }
    std::optional<std::string> Get(const std::string& key) override { return service_->Get(key); }

private:
    std::shared_ptr<IRemoteConfigService> service_ = MakeLocalRemoteConfig();
};

void KeepLanguage(SystemLanguage language) {
    PlayerRecordModel* record = DataStatic::playerRecord();
    if (!record || record->GetLanguage() == language) return;
    record->SetLanguage(language);
    record->Save();
}

void NotificationsAllowed() {
    if (PlayerRecordModel* record = DataStatic::playerRecord()) record->SetHasNotification();
    SaveStatic::SaveSettingInfo();
}

template <class T, class Known, class... A>
T* Add(Mgr& registry, Known*& name, A&&... arguments) {
    auto manager = std::make_unique<T>(std::forward<A>(arguments)...);
    T* made = manager.get();
    name = made;
    registry.Add(std::move(manager));
    return made;
}

void Make(Mgr& registry) {
    using namespace CFramework;
    Mgr::Names& m = Mgr::Managers();
    Add<WebManager>(registry, m.webMgr);
    auto* load = Add<LoadManager>(registry, m.loadMgr);
    auto* assets = Add<AssetManager>(registry, m.assetMgr, load);
    Add<StaticProtoDataManager>(registry, m.protoMgr);
    Add<GameSaveManager>(registry, m.saveMgr, load, SaveFactory());
    Add<EffectManager>(registry, m.effectMgr, assets);
    auto* cache = Add<CacheManager>(registry, m.cacheMgr, assets);
    Add<UIManager>(registry, m.uiMgr, assets);
    Add<GameSceneManager>(registry, m.sceneMgr, cache);
    Add<LocalizationManager>(registry, m.localizationMgr, assets);
    Add<ResourcesManager>(registry, m.resourcesMgr, assets);
    Add<RemoteConfigManager>(registry, m.remoteMgr, std::make_unique<RemoteConfig>());
    Add<GameAudioManager>(registry, m.audioMgr, assets, m.saveMgr, &Context::Of<PlayerSounds>());
    Add<AnalyticsManager>(registry, m.analyMgr);
    Add<NotificationManager>(registry, m.notificationMgr);
    Add<CloudManager>(registry, m.cloudMgr, std::make_unique<LocalGamesService>(Device::PlayerFolder() + "/cloud"));
}
}  // namespace

void SetManagers() {
    Mgr::SetMaker(&Make);
    CFramework::LocalizationManager::SetStore(&KeepLanguage);
    CFramework::NotificationManager::SetPlayerSteps(&NotificationsAllowed, [] { Service<IPhone>().AskForNotifications(); });
}
