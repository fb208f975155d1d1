#include "framework/Mgr.h"

#include "core/SupportBehavior.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"

namespace {
struct Held {
    Mgr registry;
    Mgr::Names names;
};
void (*maker)(Mgr&) = nullptr;
void (*afterUmp)(Mgr&) = nullptr;
void (*afterId)(Mgr&) = nullptr;
}  // namespace

Mgr& Mgr::inst() { return Context::Of<Held>().registry; }
Mgr::Names& Mgr::Managers() { return Context::Of<Held>().names; }
bool Mgr::inited() { return inst().isInited; }

CFramework::WebManager* Mgr::webMgr() { return Managers().webMgr; }
CFramework::ILoadManager* Mgr::loadMgr() { return Managers().loadMgr; }
CFramework::IAssetManager* Mgr::assetMgr() { return Managers().assetMgr; }
CFramework::IProtoManager* Mgr::protoMgr() { return Managers().protoMgr; }
GameSaveManager* Mgr::saveMgr() { return Managers().saveMgr; }
CFramework::IEffectManager* Mgr::effectMgr() { return Managers().effectMgr; }
CFramework::ICacheManager* Mgr::cacheMgr() { return Managers().cacheMgr; }
CFramework::IUIManager* Mgr::uiMgr() { return Managers().uiMgr; }
CFramework::GameSceneManager* Mgr::sceneMgr() { return Managers().sceneMgr; }
CFramework::ILocalizationManager* Mgr::localizationMgr() { return Managers().localizationMgr; }
ResourcesManager* Mgr::resourcesMgr() { return Managers().resourcesMgr; }
CFramework::RemoteConfigManager* Mgr::remoteMgr() { return Managers().remoteMgr; }
GameAudioManager* Mgr::audioMgr() { return Managers().audioMgr; }
AnalyticsManager* Mgr::analyMgr() { return Managers().analyMgr; }
CFramework::INotificationManager* Mgr::notificationMgr() { return Managers().notificationMgr; }
CloudManager* Mgr::cloudMgr() { return Managers().cloudMgr; }
GameADManager* Mgr::adMgr() { return Managers().adMgr; }

void Mgr::SetMaker(void (*make)(Mgr&)) { maker = make; }
void Mgr::SetLaterSteps(void (*consented)(Mgr&), void (*identified)(Mgr&)) {
    afterUmp = consented;
    afterId = identified;
}

void Mgr::Add(std::unique_ptr<IMgr> m) { mgrList.push_back(std::move(m)); }

void Mgr::Init(Callback<void()> cb, Callback<void()> failed) {
    if (isInited) return;
    onInitedCb.push_back(std::move(cb));
    failed_ = std::move(failed);
    if (maker && mgrList.empty()) maker(*this);
    SupportBehavior::AddUpdateAction({this, &Mgr::InitUpdate});
}

void Mgr::InitUpdate() {
    if (currentNode == int(mgrList.size())) {
        isInited = true;
        SupportBehavior::RemoveUpdateAction({this, &Mgr::InitUpdate});
        for (const auto& cb : std::exchange(onInitedCb, {})) cb();
        return;
    }
    IMgr& manager = *mgrList[size_t(currentNode)];
    if (currentNode != lastInitedNode) {
        lastInitedNode = currentNode;
        manager.Init();
    }
    if (manager.IsInited() || manager.CanSkip()) {
        loadingSec = 0;
        ++currentNode;
        return;
    }
    loadingSec += Clock::Delta();
    if (loadingSec < MAX_TIMEOUT) return;
    Log::Error("{} Init cost too much time!(5s)", manager.FullName());
    SupportBehavior::RemoveUpdateAction({this, &Mgr::InitUpdate});
    failed_();
}

void Mgr::AfterUmp() {
    if (afterUmp) afterUmp(*this);
}
void Mgr::AfterFirebaseId() {
    if (afterId) afterId(*this);
}

void Mgr::Dispose() {
    SupportBehavior::RemoveUpdateAction({this, &Mgr::InitUpdate});
    for (auto& m : mgrList) m->Dispose();
}

HoldOnTool::HoldOnTool(float sec, IMgr* target) : holdSec(sec), targetMgr(target) {}
void HoldOnTool::Init() {
    SupportBehavior::AddCallbackAfter(holdSec, {this, [this] { isInited = true; }}, true);
}
bool HoldOnTool::IsInited() { return isInited || (targetMgr && targetMgr->IsInited()); }
