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
void BubbleHost::Serve(GameObject& panel, Events event, Handler handler) {
    T* original = panel.GetInChildren<T>(true);
    if (!original) return;
    kinds_[event].original = original;
    auto serve = [this, event, handler](const EventArgs& args) {
        Kind& kind = kinds_[event];
        if (args.Count() && kind.original) (this->*handler)(kind, args);  // the original is null once the panel is closed
    };
    EvtDispatcher::AddListener(event, {this, serve}, false);
}

BubbleHost::BubbleHost(GameObject& panel) {
    Serve<MachineTimeBubble>(panel, Events::OnMachineAddTimeCounter, &BubbleHost::Keep);
    Serve<SliderBubble>(panel, Events::OnAddSliderBubble, &BubbleHost::Keep);
    Serve<BeltBubble>(panel, Events::OnAddBeltBubble, &BubbleHost::Keep);
    Serve<ResidentTopBubble>(panel, Events::OnAddResidentTopBubble, &BubbleHost::ShowAnother);
    if (AppStatic().GameType == GameType::Town) Serve<TownCircleTimeBubble>(panel, Events::OnMarketAddTimeBubble, &BubbleHost::Point);
    else Serve<CircleTimeBubble>(panel, Events::OnMarketAddTimeBubble, &BubbleHost::Round);
    Serve<DialogBubble>(panel, Events::OnAddDialogBubble, &BubbleHost::OnAddDialogBubble);
    Serve<WorkerTopBubble>(panel, Events::OnAddWorkerTopBubble, &BubbleHost::Treasure);
    Serve<FishTopBubble>(panel, Events::OnClickRowFish, &BubbleHost::Tap);
    if (auto* hands = panel.GetInChildren<HandBubble>(true)) {
        auto point = [hands](const EventArgs& args) { hands->ShowFinger(args.Get<Vector3>(0)); };
        EvtDispatcher::AddListener(Events::OnShowFinger, {hands, point}, false);
    }
    EvtDispatcher::AddListener(Events::OnDestroyFishBubble, {this, &BubbleHost::TakeFish}, false);
    Serve<TownCoinBubble>(panel, Events::OnAddTownCoinBubble, &BubbleHost::Earn);
    Serve<BossHealthBubble>(panel, Events::OnAddLegoBossBubble, &BubbleHost::ShowSingle);
    Serve<LegoTokenDetailBubble>(panel, Events::OnLegoLandShowPartBubble, &BubbleHost::ShowSingle);
    Serve<UpGradePluginCom>(panel, Events::OnShowUpGradeValue, &BubbleHost::ShowJump);
    Serve<MachineArrowBubble>(panel, Events::UpdateMachineArrowBubble, &BubbleHost::ShowSingle);
    Serve<CanUnlockTip>(panel, Events::OnAddUnlockTipBubble, &BubbleHost::Point);
    EvtDispatcher::AddListener(Events::OnRemoveDialogBubble, {this, &BubbleHost::OnRemoveDialogBubble}, false);
    EvtDispatcher::AddListener(Events::OnRemoveWorkerTopBubble, {this, &BubbleHost::TakeTreasure}, false);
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

static const BubbleInfo& Asked(const EventArgs& args) { return *args.Get<BubbleInfo*>(0); }
static int Thing(const BubbleInfo& info) { return info.target ? info.target->InstanceId() : 0; }

void BubbleHost::Keep(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = Asked(args);
    Make(kind, info.Id)->Init(info);
}

void BubbleHost::ShowSingle(Kind& kind, const EventArgs& args) { Make(kind, 0)->Init(Asked(args)); }

void BubbleHost::ShowAnother(Kind& kind, const EventArgs& args) { Make(kind)->Init(Asked(args)); }

void BubbleHost::Round(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = Asked(args);
    int thing = Thing(info);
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
    const BubbleInfo& info = Asked(args);
    const Ref<BubbleCom>& said = kind.shown[info.Id];
    if (!said || !said->Object()->ActiveSelf()) Make(kind, info.Id)->Init(info);
}

// [bubble id]
void BubbleHost::OnRemoveDialogBubble(const EventArgs& args) {
    auto& shown = kinds_[Events::OnAddDialogBubble].shown;
    auto said = args.Count() ? shown.find(args.Get<int>(0)) : shown.end();
    if (said != shown.end() && said->second && said->second->Object()->ActiveSelf()) static_cast<DialogBubble&>(*said->second).Leave();
}

void BubbleHost::Treasure(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = Asked(args);
    bool isNew = !kind.shown[Thing(info)];
    auto* bubble = static_cast<WorkerTopBubble*>(Make(kind, Thing(info)));
    if (isNew) bubble->Init(info);
    bubble->Active(true);
}

void BubbleHost::TakeTreasure(const EventArgs& args) {
    auto& shown = kinds_[Events::OnAddWorkerTopBubble].shown;
    auto found = args.Count() ? shown.find(Thing(Asked(args))) : shown.end();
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

void BubbleHost::Earn(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = Asked(args);
    if (const Ref<BubbleCom>& known = kind.shown[Thing(info)]) return static_cast<TownCoinBubble&>(*known).Refresh();
    Make(kind, Thing(info))->Init(info);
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

void BubbleHost::Point(Kind& kind, const EventArgs& args) {
    const BubbleInfo& info = Asked(args);
    if (!kind.shown[info.Id]) Make(kind, info.Id)->Init(info);
}
