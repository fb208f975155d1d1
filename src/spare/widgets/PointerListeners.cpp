#include "spare/widgets/PointerListeners.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"

FIELDS_OF(UGUIEventTriggerCom, Component)
FIELDS_OF(UIEventListener, Component)
FIELDS_OF(UIMultiClickButton, Component, isActive, bg, clickEff)
FIELDS_OF(GreyButtonCom, Component, disableImgPath)

namespace {
struct Selection {
    Ref<UIEventListener> listener;
};
}  // namespace

void UIEventListener::OnPointerDown(PointerEvent&) {
    Ref<UIEventListener>& selected = Context::Of<Selection>().listener;
    if (selected != this) {
        selected = this;
        onSelect(Object());
    }
    onDown(Object());
}

void UIEventListener::Update() {
    if (onUpdateSelect && Context::Of<Selection>().listener == this) onUpdateSelect(Object());
}

void UIMultiClickButton::Start() {
    UIEventListener* listener = UIEventListener::Get(Object());
    listener->onDown = {this, &UIMultiClickButton::OnPress};
    listener->onUp = {this, &UIMultiClickButton::OnRelease};
}

void UIMultiClickButton::SetActive(bool flag) {
    if (bg) bg->SetColor(flag ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 0.6f});
    isActive = flag;
}

void UIMultiClickButton::OnPress(GameObject*) {
    isPressed = true;
    isLongTap = false;
    startTapTime = float(Clock::Now());
}

void UIMultiClickButton::OnRelease(GameObject*) {
    currentGap = MAX_CLICK_GAP;
    isPressed = false;
    if (!isLongTap && isActive) Click();
}

void UIMultiClickButton::Update() {
    if (!isPressed || !isActive || !Pointers::Reaches(*Object())) return;
    float now = float(Clock::Now());
    isLongTap |= now - startTapTime > currentGap;
    if (!isLongTap || now - lastTriggerTime <= currentGap) return;
    currentGap = std::clamp(currentGap - 0.1f, MIN_CLICK_GAP, MAX_CLICK_GAP);
    lastTriggerTime = now;
    Click();
}

void UIMultiClickButton::Click() {
    callback();
    if (!clickEff) return;
    Tweens::KillAll(Object());
    Object()->SetLocalScale(Vector3(0.9f));
    Tweens::Scale(Object(), 1, 0.3f);
    clickEff->Object()->SetActive(true);
    clickEff->Restart();
}

void GreyButtonCom::Awake() {
    target = Object()->Get<Button>();
    multiBtnTarget = Object()->Get<UIMultiClickButton>();
    lastEnable = IsEnabled();
    if (const Image* face = Face()) enableImgPath = face->SpriteName();
    Show();
}

bool GreyButtonCom::IsEnabled() const {
    if (target) return target->InteractableSelf();
    return !multiBtnTarget || multiBtnTarget->IsActive();
}

void GreyButtonCom::Update() {
    if (std::exchange(lastEnable, IsEnabled()) != IsEnabled()) Show();
}

Image* GreyButtonCom::Face() const {
    if (target) return Object()->Get<Image>();
    return multiBtnTarget ? multiBtnTarget->Background() : nullptr;
}

void GreyButtonCom::Show() {
    if (Image* face = Face()) face->SetSprite(lastEnable ? enableImgPath : disableImgPath);
}
