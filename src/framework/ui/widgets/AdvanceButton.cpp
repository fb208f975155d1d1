#include "framework/ui/widgets/AdvanceButton.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(AdvanceButton, Button, animate_, triggerEvtTime_, acceptTriggerTime_, acceptTriggerMaxTime_)
FIELDS_OF(DelayPressButton, Button)

void AdvanceButton::Awake() {
    Button::Awake();
    canContinuousClick_.Begin();
}

static std::string SpriteOf(std::string_view path) {
    constexpr std::string_view folder = "Texture/";
    return std::string(path.starts_with(folder) ? path.substr(folder.size()) : path);
}

void AdvanceButton::SetNormalPic(const std::string& path) {
    if (path.empty()) return;
    normalPic = path;
    if (Image* image = Object()->Get<Image>()) image->SetSprite(SpriteOf(path));
    ShowState();  // also stores the sprite as the normal one
}

void AdvanceButton::SetDisPic(const std::string& path) {
    if (path.empty() || path == disPic) return;
    disPic = path;
    if (Image* image = Object()->Get<Image>()) image->SetSprite(normalSprite_);
    disabledSprite_ = SpriteOf(path);
    ShowState();
}

void AdvanceButton::ShowState() {
    if (swapsPic_) Button::ShowState();
}
void AdvanceButton::ChangePic(bool value) {
    const std::string& path = value ? normalPic : disPic;
    Image* image = Object()->Get<Image>();
    if (!swapsPic_ && image && !path.empty()) image->SetSprite(SpriteOf(path));
}

void AdvanceButton::SetInteractable(bool on) {
    Button::SetInteractable(on);
    onInteractableChange_(on);
}

void AdvanceButton::ScaleTo(float to) {
    if (!animate_) return;
    scaling_.Kill();
    scaling_ = Tweens::Scale(Object(), to, 0.3f);
}

void AdvanceButton::OnPointerDown(PointerEvent& e) {
    Button::OnPointerDown(e);
    ScaleTo(0.9f);
    canTrigger_ = isTouched_ = true;
    TriggerEvtCounter = 0;  // the button may have been released and pressed again within a frame
    hold_.Release();
    Press();
}

void AdvanceButton::OnPointerUp(PointerEvent& e) {
    Button::OnPointerUp(e);
    ScaleTo(1);
    isTouched_ = false;
}

void AdvanceButton::OnDisable() {
    Button::OnDisable();
    isTouched_ = false;
}

void AdvanceButton::OnItemChanged() {
    canTrigger_ = false;
    if (SpendGuard* price = Object()->Get<SpendGuard>()) price->OnItemChanged();
}

void AdvanceButton::SetCurrency(const std::string& picture, bool isPremium) {
    if (Object()->GetOrAdd<SpendGuard>()->SetCurrency(picture, isPremium)) canTrigger_ = false;
}

void AdvanceButton::Press() {
    if (!IsActiveAndEnabled() || (interactable_ && !Interactable())) return;
    AnyClick()(*this);
    if (interactable_) return onClick_();
    Shake();
    if (!Pointers::IsRepeatedTap()) onDisabledTap_();
}

void AdvanceButton::Update() {
    Button::Update();
    if (!CanContinuousClick()) return;
    // If a finger was on the button before the player could pay, the button now clicks, except when it costs gems or another premium currency.
    if (const SpendGuard* price = Object()->Get<SpendGuard>(); isTouched_ && !down_ && !(price && price->Enabled()) && canTrigger_ && Interactable()) {
        down_ = true;
        ShowState();
    }
    if (!IsPressed() || !Interactable() || !Pointers::Reaches(*Object())) {
        TriggerEvtCounter = 0;
        hold_.Release();
        return;
    }
    if (TriggerEvtCounter >= triggerEvtTime_ * hold_.Factor() && canTrigger_) {
        TriggerEvtCounter = 0;
        onClick_();
    }
    TriggerEvtCounter += Clock::Delta();
    hold_.Advance(Clock::Delta(), acceptTriggerTime_, acceptTriggerMaxTime_);
}
