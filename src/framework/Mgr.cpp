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
Mgr::Names& Mgr::Known() { return Context::Of<Held>().names; }
bool Mgr::inited() { return inst().isInited; }

CFramework::WebManager* Mgr::webMgr() { return Known().webMgr; }
CFramework::ILoadManager* Mgr::loadMgr() { return Known().loadMgr; }
CFramework::IAssetManager* Mgr::assetMgr() { return Known().assetMgr; }
CFramework::IProtoManager* Mgr::protoMgr() { return Known().protoMgr; }
GameSaveManager* Mgr::saveMgr() { return Known().saveMgr; }
CFramework::IEffectManager* Mgr::effectMgr() { return Known().effectMgr; }
CFramework::ICacheManager* Mgr::cacheMgr() { return Known().cacheMgr; }
CFramework::IUIManager* Mgr::uiMgr() { return Known().uiMgr; }
CFramework::GameSceneManager* Mgr::sceneMgr() { return Known().sceneMgr; }
CFramework::ILocalizationManager* Mgr::localizationMgr() { return Known().localizationMgr; }
ResourcesManager* Mgr::resourcesMgr() { return Known().resourcesMgr; }
CFramework::RemoteConfigManager* Mgr::remoteMgr() { return Known().remoteMgr; }
GameAudioManager* Mgr::audioMgr() { return Known().audioMgr; }
AnalyticsManager* Mgr::analyMgr() { return Known().analyMgr; }
CFramework::INotificationManager* Mgr::notificationMgr() { return Known().notificationMgr; }
CloudManager* Mgr::cloudMgr() { return Known().cloudMgr; }
GameADManager* Mgr::adMgr() { return Known().adMgr; }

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
