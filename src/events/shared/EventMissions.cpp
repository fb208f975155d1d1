#include "events/shared/EventMissions.h"

#include "core/EventArgs.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumTaskItem.h"
#include "events/shared/AquariumTaskMoveItemCom.h"
#include "events/shared/EventMission.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

FIELDS_OF(EventMissions, Component)

void EventMissions::Awake() {
    list_ = Need<UGUIListAdapter>(Object(), "TaskMask/Tasks");
    foldButton_ = Need<GameObject>(Object(), "DropBtn");
    foldButton_->SetActive(false);
    Need<Button>(foldButton_.Get())->OnClick().Add({this, [this] { ChangeSize(true); }});
    list_->SetItemType<AquariumTaskItem>();
    for (Events news : {Events::UpdateMission, Events::OnUpdateUI}) EvtDispatcher::AddListener(news, {this, &EventMissions::Refresh});
    EvtDispatcher::AddListener(Events::OnAquariumTaskComplete, {this, &EventMissions::OnAquariumTaskComplete});
    EvtDispatcher::AddListener(Events::OnAquariumTaskItemShowComplete, {this, [this] { flying_ = std::max(flying_ - 1, 0); }});
}

void EventMissions::Follow(std::vector<EventMission*> (*top)()) {
    top_ = top;
    Refresh();
}

void EventMissions::Refresh() {
    if (!top_) return;
    list_->Rearrange(top_());
    Resize(0.3f);
    MarkAsSeen();
}

void EventMissions::OnEnable() {
    if (!list_) return;
    for (const auto& [index, row] : list_->GetAllItems()) static_cast<AquariumTaskItem&>(*row).CheckProgress();
    MarkAsSeen();
}

// While the missions are visible, mark finished ones as seen, so that no flying tile announces them later.
void EventMissions::MarkAsSeen() {
    if (!top_ || isFolded_ || !Object()->ActiveInHierarchy()) return;
    for (EventMission* mission : top_()) mission->CheckProgress();
}

// ---------------------------------------------------------------- folding
void EventMissions::AllowFolding(bool isFolded, Callback<void(bool)> onFold) {
    isFolded_ = isFolded;
    onFold_ = std::move(onFold);
    Resize(0);
}

void EventMissions::ChangeSize(bool force) {
    if (!force && !isFolded_) return;
    isFolded_ = force && !isFolded_;
    Resize(0.3f);
    onFold_(isFolded_);
}

void EventMissions::Resize(float seconds) {
    constexpr float Folded = 132, Open = 258;
    bool isLow = isFolded_ || list_->Data().empty();
    foldButton_->SetActive(onFold_ && !list_->Data().empty());
    Need<GameObject>(foldButton_.Get(), "Arrow")->SetLocalScale({1, isFolded_ ? -1.0f : 1.0f, 1});
    Vector2 size(Object()->Rect()->Size().x, isLow ? Folded : Open);
    folding_.Kill();  // stops only this tween, because the strip may have others
    if (seconds > 0) folding_ = Tweens::Size(Object(), size, seconds).SetEase(Ease::InOutSine);
    else Object()->Rect()->SetSize(size);
}

// ---------------------------------------------------------------- hidden strip
// [mission id]
void EventMissions::OnAquariumTaskComplete(const EventArgs& args) {
    if (!top_) return;
    const std::vector<EventMission*> listed = top_();
    const auto mission = std::ranges::find(listed, args.Get<int>(0), &EventMission::GetId);
    if (mission == listed.end()) return;
    ChangeSize(false);
    GameObject* flying = Object()->Parent()->Find("FlyingMission");
    if (!flying || Object()->ActiveInHierarchy() || !flying->Parent()->ActiveInHierarchy()) return;
    constexpr float Below = 306, Apart = 152;  // distance that a tile flies down, and distance between two tiles
    GameObject* copy = flying->Clone(flying->Parent());
    copy->SetActive(true);
    float start = copy->LocalPosition().y;
    Need<AquariumTaskMoveItemCom>(copy)->Init(*mission, start - Below - Apart * float(flying_++), start);
}
