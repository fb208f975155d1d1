#pragma once
// The button of a VIP with a gift, or of a chest, in the side column of a world's main panel. A tap opens the VIP's offer; the chest is
// opened in the world instead. The button disappears when the gift is taken or the time is up.
#include "engine/ui/Widget.h"
#include "ui/pieces/EVipType.h"

class EventArgs;

class VipNodeCom : public Component {
    REFLECTED
public:
    // Opens a VIP's offer. app/ sets it; until then, it is null.
    static inline void (*OpenVipPannel)(EVipType type) = nullptr;

    void Init(EVipType type);
    // Like Init(type). In addition, each Events::OnShowHelicopter with this type shows the button for `seconds`.
    void Init(EVipType type, float seconds);
    void Active(float time);  // shows the button for `time` seconds
    void ChangeMainPanel(bool isShown);
    // Whether the VIP can appear in the world, and the offer can be opened.
    bool CanCome() const;
    bool IsShown() const { return Object()->ActiveSelf(); }
    EVipType vipType() const { return type_; }
    Callback<void()> OnGone;
    void Update() override;

private:
    static constexpr float m_animateTime = 0.6f, m_animateDelay = 0.4f;
    void Show();
    void ShowPrice();
    void SlideIn(const char* part, float delay);
    void OnADFinish(const EventArgs& args);
    EVipType type_ = EVipType::VipShip;
    float secondsLeft_ = 0;
};
