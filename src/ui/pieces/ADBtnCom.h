#pragma once
// A component of buttons that give something for a video. It shows whether the tap costs a video, a coupon or nothing, or that no video is
// ready yet. The template VideoButton has it:
//
//     m_panel->VideoBtn->Offer(Localized("Common_Get") + " ×2", "GetFreeMoney", {NoOwner, [reward] { ... }});
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

enum class AdBtnState { Loading, Complete, Coupon, Noad };

class ADBtnCom : public PanelView {
    REFLECTED
public:
    Callback<void()> OnClickCB;
    bool isClose = false;  // true: doesn't advertise coupons
    void SetTitle(const std::string& title);
    // on: whether the panel allows a tap. While the button waits for a video, it is disabled anyway.
    void SetInteractable(bool on);
    // isSpent: nothing is left today. The button is then disabled, and keeps its caption even while no video is ready.
    void SetSpent(bool isSpent);
    // Sets the caption, and lets a tap call WatchVideo(). place: the name under which the video is counted.
    void Offer(const std::string& title, const std::string& place, Callback<void()> seen);
    // Shows the button as if a video were ready, until it is updated again.
    void ForceComplete();
    void ForceCloseReady();  // from now on, shows that a tap costs nothing
    void Awake() override;

private:
    static AdBtnState State();
    void Refresh();
    void Show(AdBtnState state);
    void OnTap();
    void OnCouponBubble();
    Ref<Image> picture_;
    Ref<Text> caption_;
    Ref<GameObject> light_;     // visible while the button can be pressed
    Ref<Button> couponBubble_;  // advertises coupons; can be null
    // plate_ is the button's normal sprite, couponPlate_ the one while a tap costs a coupon.
    std::string title_, plate_, couponPlate_;
    bool isAllowed_ = true, isFree_ = false, isSpent_ = false;
    bool tookCoupon_ = false;  // the last tap cost a coupon
};

// Calls `seen` immediately with the ad-free game or for a coupon. Otherwise, shows a video if one is ready, and calls `seen` if the player
// has watched it. The owner of `seen` must be NoOwner, because the panel may have closed by then.
void WatchVideo(const std::string& place, Callback<void()> seen);
