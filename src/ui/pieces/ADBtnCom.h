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
    // Whether the panel allows a tap. A video must be ready, too.
    void SetInteractable(bool on);
    // Nothing is left today: the button is disabled, and keeps its caption while no video is ready.
    void SetSpent(bool isSpent);
    // Sets everything: the caption, the name under which the video is counted, and the callback for a video that was watched.
    void Offer(const std::string& title, const std::string& place, Callback<void()> seen);
    // Looks as if a video were ready, until the next event that updates the button.
    void ForceComplete();
    void ForceCloseReady();  // from now on, a tap needs no video
    void Awake() override;
    void Start() override;

private:
    static AdBtnState State();
    void Refresh();
    void Show(AdBtnState state);
    void OnTap();
    void OnCouponBubble();
    Ref<Image> picture_;
    Ref<Text> caption_;
    Ref<GameObject> light_;     // lit while the button can be pressed
    Ref<Button> couponBubble_;  // advertises coupons, until the player taps any of these bubbles
    // Sprites of the button: plate_ normally, couponPlate_ while a tap costs a coupon.
    std::string title_, plate_, couponPlate_;
    bool isAllowed_ = true, isFree_ = false, isSpent_ = false;
    bool tookCoupon_ = false;  // the last tap cost a coupon
};

// Shows a video, or does nothing if none is ready. `seen` runs if it was watched, even if the panel is closed by then, so its owner must be NoOwner.
void WatchVideo(const std::string& place, Callback<void()> seen);
