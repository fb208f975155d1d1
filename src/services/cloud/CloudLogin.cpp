#include "services/cloud/CloudLogin.h"

#include "engine/platform/Device.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "services/cloud/CloudDataPanel.h"
#include "services/cloud/CloudManager.h"
#include "services/cloud/ICloudAutoSave.h"
#include "services/cloud/TidemillGameSaveData.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/WaitingPanel.h"

static void StopWaiting() { Mgr::uiMgr()->Close<WaitingPanel>(); }

// When the records can't be used, the game on this device goes on.
static void TakeOver(const CloudSaveData& game) {
    auto taken = [] { DataStatic::player()->RefreshNeedActivityOnLoadFromCloud(); };
    if (!TidemillGameSaveData::Replace(game, {Process, taken})) PromptPopPanel::ShowStr(Localized("SettingPanel_DataRefused"));
}

// Until a load has told what the cloud holds, nothing may be written there.
static void Load() {
    auto loaded = [](int64_t choice, const CloudSaveData* data) {
        StopWaiting();
        AppStatic().CloudLoadData = choice < 1 || !data;  // else once that one is taken
        if (!AppStatic().CloudLoadData) TakeOver(*data);
    };
    auto failed = [](const std::string& error) {
        StopWaiting();
        Log::Error("Update CloudData error {}", error);
        PromptPopPanel::ShowStr(Localized("SettingPanel_CloudFailed"));
    };
    auto conflict = [](const CloudSaveData& cloud, CloudManager::Choose choose) {
        StopWaiting();
        CloudDataPanel::AddCallBack(std::move(choose), cloud.data);
    };
    Mgr::cloudMgr()->LoadMainData({Process, loaded}, {Process, failed}, {Process, conflict});
}

void CloudLogin::Begin(Callback<void()> changed) {
    Mgr::uiMgr()->Add<WaitingPanel>();
    AppStatic().CloudLoadData = false;
    Mgr::cloudMgr()->Login({Process, [changed](bool isIn, const std::string&) {
                                changed();
                                if (isIn) return Load();
                                StopWaiting();
                                PromptPopPanel::ShowStr(Localized("SettingPanel_CloudFailed"));
                            }});
}

void CloudLogin::Upload(Callback<void()> changed) {
    if (!Device::NetworkReachable() || !AppStatic().CloudLoadData) return PromptPopPanel::ShowStr(Localized("SettingPanel_CloudFailed"));
    Ask<ICloudAutoSave>().ResetCheckCloudSave();
    Mgr::uiMgr()->Add<WaitingPanel>();
    auto answer = [changed](bool isSaved) {
        StopWaiting();
        PromptPopPanel::ShowStr(Localized(isSaved ? "SettingPanel_DataUpload" : "SettingPanel_CloudFailed"));
        changed();
    };
    auto data = TidemillGameSaveData::Save();
    if (!data) return answer(false);
    Mgr::cloudMgr()->SaveMainData(*data, {Process, answer}, {Process, [answer](const std::string&) { answer(false); }});
}
