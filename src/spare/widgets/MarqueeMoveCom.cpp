#include "spare/widgets/MarqueeMoveCom.h"

#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(MarqueeMoveCom, Component, targetLeft, targetRight, moveSpeed, pauseTime)
FIELDS_OF(AutoMove, Component, target_, maskTarget_, speed_)
FIELDS_OF(HDFontCom, Component)

// ---------------------------------------------------------------- marquee
void MarqueeMoveCom::Awake() {
    textCom = Object()->Get<Text>();
    selfLeft = Object()->Find("Left");
    selfRight = Object()->Find("Right");
    area_ = targetLeft->Parent();
    lastTxt = textCom->GetText();
}

float MarqueeMoveCom::MoveWidth() const {
    float area = area_->Position().x;
    return std::abs(std::abs(area - originSelfLestPos) - std::abs(area - targetLeft->Position().x));
}

void MarqueeMoveCom::PlaceAtStart() { Object()->SetPosition(area_->Position() + Vector3(MoveWidth(), 0, 0)); }

void MarqueeMoveCom::Check() {
    pause_.Stop();
    Object()->SetPosition(area_->Position());
    isMove = selfRight->Position().x > targetRight->Position().x && Object()->MakeRect()->Size().x > area_->MakeRect()->Size().x;
    if (!isMove) return;
    originSelfLestPos = selfLeft->Position().x;
    PlaceAtStart();
}

void MarqueeMoveCom::Update() {
    if (textCom->GetText() != lastTxt) {
        lastTxt = textCom->GetText();
        SupportBehavior::AddCallbackAfter(0.1f, {this, [this] { Check(); }}, false);  // a lambda, so that each change gets its own check
    }
    if (!isMove) return;
    Object()->SetPosition(Object()->Position() - Vector3(moveSpeed * Clock::Delta(), 0, 0));
    if (selfRight->Position().x >= targetRight->Position().x) return;
    PlaceAtStart();
    isMove = false;
    pause_.Stop();
    pause_ = Pause();
}

Routine MarqueeMoveCom::Pause() {
    co_await Seconds(pauseTime);
    isMove = true;
}

// ---------------------------------------------------------------- ticker
void AutoMove::Update() {
    float text = target_->MakeRect()->Size().x, place = maskTarget_->MakeRect()->Size().x;
    if (text <= place) {
        target_->MakeRect()->SetAnchoredPosition({place / 2 - text / 2, 0});
        isInit = false;
        return;
    }
    if (!isInit) {
        isInit = true;
        _curPos = 0;
        _tarPos = place - text;
        _waitTime = 2;
    } else if ((_time += Clock::Delta()) >= speed_) {
        _time -= speed_;
        if (_curPos >= _tarPos)
            _curPos -= 1;
        else if ((_waitTime -= speed_) <= 0)
            isInit = false;
    }
    target_->MakeRect()->SetAnchoredPosition({_curPos, 0});
}

// ---------------------------------------------------------------- sharp letters
void HDFontCom::Record() {
    const Text* txt = Object()->Get<Text>();
    if (!txt) return;
    originSize = txt->FontSize();
    size_ = Object()->MakeRect()->Size();
    scale = Object()->LocalScale();
    for (GameObject* child : Object()->Children()) {
        bool known = std::any_of(children_.begin(), children_.end(), [&](const Child& c) { return c.object == child; });
        if (!known) children_.push_back({child, child->LocalScale(), child->LocalPosition()});
    }
}

void HDFontCom::MakeHD(float plus) {
    HDPlus = plus;
    Text* txt = Object()->Get<Text>();
    if (!txt) return;
    txt->SetFontSize(std::trunc(plus * originSize));
    Object()->SetLocalScale(scale / plus);
    Object()->MakeRect()->SetSize(size_ * plus);
    for (Child& child : children_) {
        if (!child.object) continue;
        child.object->SetLocalScale(child.scale * plus);
        child.object->SetLocalPosition(child.position * plus);
    }
}

void HDFontCom::OnReset() { MakeHD(1); }
