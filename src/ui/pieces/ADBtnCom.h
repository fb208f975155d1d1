#pragma once
// On a button that gives something for a video. It says how that is paid: a video, a coupon, nothing at all, or that none is
// ready yet. VideoButton has it:
//
//     m_panel->VideoBtn->Offer(Localized("Common_Get") + " ×2", "GetFreeMoney", {NoOwner, [reward] { ... }});
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

enum class AdBtnState { Loading, Complete, Coupon, Noad };

class ADBtnCom : public PanelView {
    REFLECTED
public:
    Callback<void()> OnClickCB;
    bool isClose = false;  // never offers coupons
    void SetTitle(const std::string& title);
    void SetInteractable(bool on);  // the panel's word; a video must be ready too
    void SetSpent(bool isSpent);    // nothing is left today: it waits for no video, and keeps its words
    // All of it: the caption, and what the player gets when he has seen the video that is counted under this name.
    void Offer(const std::string& title, const std::string& place, Callback<void()> seen);
    void ForceComplete();    // until the next news it looks ready, whatever is loaded
    void ForceCloseReady();  // from now on it works without a video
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
    Ref<GameObject> light_;     // shines while it can be pressed
    Ref<Button> couponBubble_;  // tells of coupons, until the first tap on one
    std::string title_, plate_, couponPlate_;  // the button's own picture, and the one while a coupon pays
    bool isAllowed_ = true, isFree_ = false, isSpent_ = false;
    bool tookCoupon_ = false;  // the last tap paid with one
};

// Asks for the video itself. What it owes belongs to the game, not to the panel, which may be gone by then: the owner of seen is
// Process. Nothing happens while none is ready.
void WatchVideo(const std::string& place, Callback<void()> seen);
