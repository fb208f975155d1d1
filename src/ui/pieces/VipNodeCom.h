#pragma once
// The sign of a visitor with a gift, in the side column of a world's main panel. A tap opens his offer. It goes when the gift is
// taken or his time is up.
#include "engine/ui/Widget.h"
#include "ui/pieces/EVipType.h"

class EventArgs;

class VipNodeCom : public Component {
    REFLECTED
public:
    // The panel with the offer names itself here. Until there is one, only those come whose gift lies in the world.
    static inline void (*OpenVipPannel)(EVipType type) = nullptr;

    void Init(EVipType type);
    void Init(EVipType type, float seconds);  // comes for so long whenever OnShowHelicopter names him
    void Active(float time);     // comes for so many seconds
    void ChangeMainPanel(bool isShown);
    bool CanCome() const;        // somebody brings him, and his offer can be seen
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
    float left_ = 0;
};
