#pragma once
// Components that hand pointer events on to plain callbacks, and a button made of one.
#include "engine/ui/Widget.h"

class Particles;

class UGUIEventTriggerCom : public Component,
                            public IPointerClick,
                            public IPointerDown,
                            public IPointerEnter,
                            public IPointerExit,
                            public IPointerUp {
    REFLECTED
public:
    Callback<void()> onPointerDown, onPointerClick, onPointerEnter, onPointerExit, onPointerUp;
    void OnPointerClick(PointerEvent&) override { onPointerClick(); }
    void OnPointerDown(PointerEvent&) override { onPointerDown(); }
    void OnPointerEnter(PointerEvent&) override { onPointerEnter(); }
    void OnPointerExit(PointerEvent&) override { onPointerExit(); }
    void OnPointerUp(PointerEvent&) override { onPointerUp(); }
};

// The same with the object that was touched: UIEventListener::Get(object)->onClick = ...
// The last one that a finger went down on is selected.
class UIEventListener : public Component,
                        public IPointerClick,
                        public IPointerDown,
                        public IPointerEnter,
                        public IPointerExit,
                        public IPointerUp {
    REFLECTED
public:
    using VoidDelegate = Callback<void(GameObject*)>;
    static UIEventListener* Get(GameObject* go) { return go->GetOrAdd<UIEventListener>(); }
    VoidDelegate onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect;  // the last one in every frame
    void Update() override;
    void OnPointerClick(PointerEvent&) override { onClick(Object()); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerEnter(PointerEvent&) override { onEnter(Object()); }
    void OnPointerExit(PointerEvent&) override { onExit(Object()); }
    void OnPointerUp(PointerEvent&) override { onUp(Object()); }
};

// Clicks once when it is tapped; held, it clicks faster and faster instead.
class UIMultiClickButton : public Component {
    REFLECTED
public:
    static constexpr float MIN_CLICK_GAP = 0.05f, MAX_CLICK_GAP = 0.5f;
    void SetCallback(Callback<void()> cb) { callback = std::move(cb); }
    void SetActive(bool flag);
    bool IsActive() const { return isActive; }
    Image* Background() const { return bg.Get(); }
    void Start() override;
    void Update() override;

private:
    void OnPress(GameObject*);
    void OnRelease(GameObject*);
    void Click();
    float lastTriggerTime = 0, currentGap = 0.2f, startTapTime = 0;
    bool isActive = false, isLongTap = false, isPressed = false;
    Ref<Image> bg;
    Ref<Particles> clickEff;
    Callback<void()> callback;
};

// Gives a button of either kind a grey picture while it is disabled.
class GreyButtonCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    bool IsEnabled() const;
    Image* Face() const;
    void Show();
    Ref<Button> target;
    Ref<UIMultiClickButton> multiBtnTarget;
    bool lastEnable = true;
    std::string disableImgPath = "grey_btn_bg", enableImgPath;
};
