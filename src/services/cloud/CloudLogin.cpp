#include "services/cloud/CloudLogin.h"

#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/Texts.h"
#include "services/cloud/CloudDataPanel.h"
#include "services/cloud/CloudManager.h"
#include "services/cloud/ICloudAutoSave.h"
#include "services/cloud/TidemillGameSaveData.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/WaitingPanel.h"

using WhenKnown = Callback<void(bool)>;

static void StopWaiting() { Mgr::uiMgr()->Close<WaitingPanel>(); }

// `known`: whether this device's game may take the place of the cloud's.
static void LookFirst(std::function<bool(const CloudSaveData&)> mayAsk, WhenKnown known) {
    std::string here = CloudDataPanel::Here();  // before he touches it again
    auto loaded = [known](int64_t choice, const CloudSaveData* data) {
        choice < 1 || !data ? known(true) : Ask<ICloudAutoSave>().TakeOver(*data);
    };
    auto failed = [known](const std::string& error) {
        Log::Info("The cloud's game can't be looked at: {}", error);
        known(false);
    };
    auto conflict = [mayAsk, here](const CloudSaveData& cloud, CloudManager::Choose choose) {
        if (mayAsk(cloud) && !Mgr::uiMgr()->Get<CloudDataPanel>()) CloudDataPanel::AddCallBack(std::move(choose), cloud.data, here);
    };
    Mgr::cloudMgr()->LoadMainData({Process, loaded}, {Process, failed}, {Process, conflict});
}

static void Put(WhenKnown saved) {
    auto data = TidemillGameSaveData::Save();
    if (!data) return saved(false);
    Ask<ICloudAutoSave>().ResetCheckCloudSave();
    Mgr::cloudMgr()->SaveMainData(*data, saved, {Process, [saved](const std::string&) { saved(false); }});
}

// He has pressed a button for it.
static bool AskNow(const CloudSaveData&) {
    StopWaiting();
    return true;
}

static void Tell(bool isSaved) { PromptPopPanel::ShowStr(Localized(isSaved ? "SettingPanel_DataUpload" : "SettingPanel_CloudFailed")); }

void CloudLogin::Begin(Callback<void()> changed) {
    Mgr::uiMgr()->Add<WaitingPanel>();
    auto known = [](bool isKnown) {
        StopWaiting();
        isKnown ? Put({}) : Tell(false);
    };
    Mgr::cloudMgr()->Login({Process, [changed, known](bool isIn, const std::string&) {
                                changed();
                                isIn ? LookFirst(&AskNow, {Process, known}) : known(false);
                            }});
}

void CloudLogin::Upload(Callback<void()> changed) {
    Mgr::uiMgr()->Add<WaitingPanel>();
    auto saved = [changed](bool isSaved) {
        StopWaiting();
        Tell(isSaved);
        changed();
    };
    LookFirst(&AskNow, {Process, [saved](bool isKnown) { isKnown ? Put({Process, saved}) : saved(false); }});
}

// Who wanted the cloud's game in vain is asked again when he begins anew, or saves by himself.
static void LookQuietly(bool isHere, WhenKnown known) {
    CloudManager& cloud = *Mgr::cloudMgr();
    auto mayAsk = [isHere](const CloudSaveData& game) { return isHere && !Mgr::cloudMgr()->IsChosen(game); };
    if (cloud.IsLogin()) return LookFirst(mayAsk, std::move(known));
    if (!cloud.MayLogin()) return;
    cloud.Login({Process, [mayAsk, known](bool isIn, const std::string&) { isIn ? LookFirst(mayAsk, known) : known(false); }});
}

void CloudLogin::Save(bool isHere, Callback<void()> failed) {
    auto saved = [failed](bool isSaved) {
        if (!isSaved) failed();
    };
    LookQuietly(isHere, {Process, [saved](bool isKnown) { isKnown ? Put({Process, saved}) : saved(false); }});
}

void CloudLogin::Look() { LookQuietly(true, {}); }
