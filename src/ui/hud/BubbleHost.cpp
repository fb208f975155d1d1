#include "ui/hud/BubbleHost.h"

#include "core/EvtDispatcher.h"
#include "framework/AppStatic.h"
#include "world/presentation/BeltBubble.h"
#include "world/presentation/BossHealthBubble.h"
#include "world/presentation/BubbleRequests.h"
#include "world/presentation/CanUnlockTip.h"
#include "world/presentation/SpeechBubbles.h"
#include "world/presentation/TimerBubbles.h"
#include "world/production/CasesCom.h"

template <class T>
void BubbleHost::Handle(GameObject& panel, Events event, Handler handler) {
    T* original = panel.GetInChildren<T>(true);
    if (!original) return;
    kinds_[event].original = original;
    auto serve = [this, event, handler](const EventArgs& args) {
        Kind& kind = kinds_[event];
        if (args.Count() && kind.original) (this->*handler)(kind, args);  // the original is null once the panel is closed
    };
    EvtDispatcher::AddListener(event, {this, serve});
}

BubbleHost::BubbleHost(GameObject& panel) {
    Handle<MachineTimeBubble>(panel, Events::OnMachineAddTimeCounter, &BubbleHost::ShowPerId);
    Handle<SliderBubble>(panel, Events::OnAddSliderBubble, &BubbleHost::ShowPerId);
    Handle<BeltBubble>(panel, Events::OnAddBeltBubble, &BubbleHost::ShowPerId);
    Handle<ResidentTopBubble>(panel, Events::OnAddResidentTopBubble, &BubbleHost::ShowAnother);
    if (AppStatic().GameType == GameType::Town) Handle<TownCircleTimeBubble>(panel, Events::OnMarketAddTimeBubble, &BubbleHost::ShowOnce);
    else Handle<CircleTimeBubble>(panel, Events::OnMarketAddTimeBubble, &BubbleHost::ShowCircularTimer);
    Handle<DialogBubble>(panel, Events::OnAddDialogBubble, &BubbleHost::OnAddDialogBubble);
    Handle<WorkerTopBubble>(panel, Events::OnAddWorkerTopBubble, &BubbleHost::ShowTreasure);
    Handle<FishTopBubble>(panel, Events::OnClickRowFish, &BubbleHost::Tap);
    if (auto* hands = panel.GetInChildren<HandBubble>(true)) {
        // [position]
        auto point = [hands](const EventArgs& args) { hands->ShowFinger(args.Get<Vector3>(0)); };
        EvtDispatcher::AddListener(Events::OnShowFinger, {hands, point});
    }
    EvtDispatcher::AddListener(Events::OnDestroyFishBubble, {this, &BubbleHost::TakeFish});
    Handle<TownCoinBubble>(panel, Events::OnAddTownCoinBubble, &BubbleHost::ShowEarnings);
    Handle<BossHealthBubble>(panel, Events::OnAddLegoBossBubble, &BubbleHost::ShowSingle);
    Handle<LegoTokenDetailBubble>(panel, Events::OnLegoLandShowPartBubble, &BubbleHost::ShowSingle);
    Handle<UpGradePluginCom>(panel, Events::OnShowUpGradeValue, &BubbleHost::ShowJump);
    Handle<MachineArrowBubble>(panel, Events::UpdateMachineArrowBubble, &BubbleHost::ShowSingle);
    Handle<CanUnlockTip>(panel, Events::OnAddUnlockTipBubble, &BubbleHost::ShowOnce);
    EvtDispatcher::AddListener(Events::OnRemoveDialogBubble, {this, &BubbleHost::OnRemoveDialogBubble});
    EvtDispatcher::AddListener(Events::OnRemoveWorkerTopBubble, {this, &BubbleHost::TakeTreasure});
}

BubbleCom* BubbleHost::Make(const Kind& kind) {
    GameObject* copy = kind.original->Object()->Clone(kind.original->Object()->Parent());
    copy->SetActive(true);
    return copy->Get<BubbleCom>();
}

BubbleCom* BubbleHost::Make(Kind& kind, int key) {
    Ref<BubbleCom>& bubble = kind.shown[key];
    if (!bubble) bubble = kind.last = Make(kind);
    return bubble.Get();
}

CanUnlockTip* BubbleHost::GetUnlockTipCom() const {
    auto tips = kinds_.find(Events::OnAddUnlockTipBubble);
    return tips == kinds_.end() ? nullptr : static_cast<CanUnlockTip*>(tips->second.last.Get());
}

// [bubble's info]: the argument of each handler below that lists no others
static const BubbleInfo& InfoOf(const EventArgs& args) { return *args.Get<BubbleInfo*>(0); }
static int TargetId(const BubbleInfo& info) { return info.target ? info.target->InstanceId() : 0; }

void BubbleHost::ShowPerId(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    Make(kind, info.Id)->Init(info);
}

void BubbleHost::ShowSingle(Kind& kind, const EventArgs& args) { Make(kind, 0)->Init(InfoOf(args)); }

void BubbleHost::ShowAnother(Kind& kind, const EventArgs& args) { Make(kind)->Init(InfoOf(args)); }

void BubbleHost::ShowCircularTimer(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    int thing = TargetId(info);
    if (!timed_.insert(thing).second) return Log::Error("Bubble added repeatedly");
    auto* bubble = static_cast<CircleTimeBubble*>(Make(kind));
    bubble->Init(info);
    auto* timer = dynamic_cast<const TimeCounterBubbleInfo*>(&info);
    bubble->SetAction({this, [this, thing, end = timer ? timer->onEnd : Callback<void()>()] {
                           timed_.erase(thing);
                           end();
                       }});
}

void BubbleHost::OnAddDialogBubble(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    const Ref<BubbleCom>& said = kind.shown[info.Id];
    if (!said || !said->Object()->ActiveSelf()) Make(kind, info.Id)->Init(info);
}

// [bubble id]
void BubbleHost::OnRemoveDialogBubble(const EventArgs& args) {
    auto& shown = kinds_[Events::OnAddDialogBubble].shown;
    auto said = args.Count() ? shown.find(args.Get<int>(0)) : shown.end();
    if (said != shown.end() && said->second && said->second->Object()->ActiveSelf()) static_cast<DialogBubble&>(*said->second).Leave();
}

void BubbleHost::ShowTreasure(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    bool isNew = !kind.shown[TargetId(info)];
    auto* bubble = static_cast<WorkerTopBubble*>(Make(kind, TargetId(info)));
    if (isNew) bubble->Init(info);
    bubble->Active(true);
}

void BubbleHost::TakeTreasure(const EventArgs& args) {
    auto& shown = kinds_[Events::OnAddWorkerTopBubble].shown;
    auto found = args.Count() ? shown.find(TargetId(InfoOf(args))) : shown.end();
    if (found != shown.end() && found->second) static_cast<WorkerTopBubble&>(*found->second).Active(false);
}

// [crate]
void BubbleHost::Tap(Kind& kind, const EventArgs& args) {
    auto* crate = args.Get<CasesCom*>(0);
    if (!crate) return;
    int id = crate->Object()->InstanceId();
    bool isNew = !kind.shown[id];
    auto* bubble = static_cast<FishTopBubble*>(Make(kind, id));
    if (isNew) {
        FishTopBubbleInfo info;
        info.Id = id;
        info.target = crate->Object();
        info.offset = {0, 1, 0};
        info.sType = crate->GetSeafoodType();
        info.pType = crate->GetProcessType();
        bubble->Init(info);
    }
    bubble->Click();
}

// [crate's id, whether it was opened]
void BubbleHost::TakeFish(const EventArgs& args) {
    auto& shown = kinds_[Events::OnClickRowFish].shown;
    auto found = shown.find(args.Get<int>(0));
    if (found == shown.end()) return;
    if (found->second) found->second->Object()->Destroy();
    shown.erase(found);
}

void BubbleHost::ShowEarnings(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    if (const Ref<BubbleCom>& known = kind.shown[TargetId(info)]) return static_cast<TownCoinBubble&>(*known).Refresh();
    Make(kind, TargetId(info))->Init(info);
}

// [offset, thing, id, factor]
void BubbleHost::ShowJump(Kind& kind, const EventArgs& args) {
    BubbleInfo info;
    info.offset = args.Get<Vector3>(0);
    info.target = args.Get<GameObject*>(1);
    info.Id = args.Get<int>(2);
    info.ChangeScale = false;
    static_cast<UpGradePluginCom*>(Make(kind))->Show(info, args.Get<float>(3));
}

void BubbleHost::ShowOnce(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = InfoOf(args);
    if (!kind.shown[info.Id]) Make(kind, info.Id)->Init(info);
}
