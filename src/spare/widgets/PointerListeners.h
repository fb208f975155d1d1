#pragma once
// Components that pass touches on to callbacks, a button that clicks repeatedly, and a grey sprite for disabled buttons.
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

// Passes touches on to callbacks that get the touched object: UIEventListener::Get(object)->onClick = ... Of all objects with a listener,
// the one that was pressed last is selected.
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
    VoidDelegate onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect;  // onUpdateSelect: in each frame while the object is selected
    void Update() override;
    void OnPointerClick(PointerEvent&) override { onClick(Object()); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerEnter(PointerEvent&) override { onEnter(Object()); }
    void OnPointerExit(PointerEvent&) override { onExit(Object()); }
    void OnPointerUp(PointerEvent&) override { onUp(Object()); }
};

// Clicks once when it is tapped. While it is held down, it clicks repeatedly instead. The time between clicks gets shorter, down to
// MIN_CLICK_GAP seconds.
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

// Shows a grey sprite on a Button or a UIMultiClickButton while the button is disabled.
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
