/*
 * Keeps a video button in step with what a tap costs at the moment. Events and setters lead to
 * Refresh(), which gets the state from State() and lets Show() apply it to the caption, icon,
 * sprite and button. A tap goes through OnTap() to OnClickCB, which Offer() connects to
 * WatchVideo(). Setters may run before Awake(), so Show() checks the optional parts for null.
 */
#include "ui/pieces/ADBtnCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/Texts.h"
#include "models/interfaces/IRewardedVideos.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/PromptPopPanel.h"

FIELDS_OF(ADBtnCom, PanelView, picture_, caption_, light_, couponBubble_, couponPlate_, plate_)

void ADBtnCom::Awake() {
    PanelView::Awake();
    // A part that the template has already assigned is kept. Otherwise it is looked up at its
    // usual path, and may be missing.
    if (!picture_) BindIf(picture_, "Face/Icon");
    if (!caption_) BindIf(caption_, "Face/Title");
    if (!light_) BindIf(light_, "Light");
    Need<Button>(Object())->OnClick().Add({this, &ADBtnCom::OnTap});
    if (couponBubble_) couponBubble_->OnClick().Add({this, &ADBtnCom::OnCouponBubble});
    for (Events news : {Events::OnRewardVideoReady, Events::OnHasNoADChange, Events::OnCurrencyChange})
        EvtDispatcher::AddListener(news, {this, &ADBtnCom::Refresh});
    // Keep a title that SetTitle() has set before Awake().
    if (title_.empty()) title_ = caption_ && !caption_->GetText().empty() ? caption_->GetText() : Localized("Common_IWantIt");
    Refresh();
}

// Repeated taps spend only one coupon. If it was the last one, they don't start a video, either.
void ADBtnCom::OnTap() {
    // With one coupon left, the first tap uses it up, and State() no longer says Coupon at the
    // second. The remembered flag is what still identifies that second tap as a repetition.
    if (tookCoupon_ && Need<Button>(Object())->IgnoresRepeatedTap()) return;
    // Decided before OnClickCB runs, because the callback can change the number of coupons.
    tookCoupon_ = !isFree_ && State() == AdBtnState::Coupon;
    OnClickCB();
}

void ADBtnCom::OnCouponBubble() {
    couponBubble_->Object()->SetActive(false);
    // The flag is shared by all these buttons. Only the first tap on any bubble opens the shop; a
    // bubble that is still visible elsewhere just disappears when tapped.
    if (std::exchange(DataStatic::values().clickCouponBubble, true)) return;
    OpenShop("Coupon2", "ADBtnCom");
}

void ADBtnCom::SetTitle(const std::string& title) {
    title_ = title;
    Refresh();
}

void ADBtnCom::SetInteractable(bool on) {
    isAllowed_ = on;
    Refresh();
}

void ADBtnCom::SetSpent(bool isSpent) {
    isSpent_ = isSpent;
    Refresh();
}

void ADBtnCom::Offer(const std::string& title, const std::string& place, Callback<void()> seen) {
    // Copies of place and seen are kept, since taps come long after this call has returned.
    OnClickCB = {this, [place, seen] { WatchVideo(place, seen); }};
    SetTitle(title);
}

// Bypasses State() and stores nothing, so the next event or setter shows the real state again.
void ADBtnCom::ForceComplete() { Show(AdBtnState::Complete); }
void ADBtnCom::ForceCloseReady() {
    // Nothing in this class sets it back. Refresh() then shows Noad whatever State() says.
    isFree_ = true;
    Refresh();
}

// The cheapest way comes first: the ad-free game, then a coupon, then a video. During a tutorial,
// the button doesn't show that it is waiting for a video.
AdBtnState ADBtnCom::State() {
    if (Service<IShop>().HasNoad()) return AdBtnState::Noad;
    if (Service<IShop>().GetCoupons() > 0) return AdBtnState::Coupon;
    return Service<ITutorials>().IsPanelOpen() || Service<IRewardedVideos>().IsRewardADReady() ? AdBtnState::Complete : AdBtnState::Loading;
}

void ADBtnCom::Refresh() {
    AdBtnState state = isFree_ ? AdBtnState::Noad : State();
    Show(state);
    // Coupons are advertised only where a tap would cost a video, and only until the player has
    // tapped a bubble once. A change of isClose takes effect at the next refresh.
    if (couponBubble_) couponBubble_->Object()->SetActive(state == AdBtnState::Complete && !DataStatic::values().clickCouponBubble && !isClose);
}

void ADBtnCom::Show(AdBtnState state) {
    // With nothing left today, "waiting" would promise a video that can't be used. Complete keeps
    // the title, and isOn below still disables the button.
    if (isSpent_ && state == AdBtnState::Loading) state = AdBtnState::Complete;
    // Nothing is spent in the Noad state, so the guard isn't needed.
    if (SpendGuard* guard = Object()->Get<SpendGuard>()) guard->SetEnabled(state != AdBtnState::Noad);
    if (caption_) caption_->SetText(state == AdBtnState::Loading ? Localized("Common_Waiting") : title_);
    if (picture_) {
        picture_->SetSprite(state == AdBtnState::Coupon ? "coupon" : state == AdBtnState::Loading ? "hourglass" : "video");
        picture_->Object()->SetActive(state != AdBtnState::Noad);
    }
    if (Row* face = caption_ ? caption_->Object()->Parent()->Get<Row>() : nullptr) {  // shrink captions that are too long
        // Measured after the caption and icon are set, because both affect the width. If 240 is
        // wanted and there is room for 200, the scale is 0.83. A caption that fits gets 1 again,
        // and so does a row whose width is still 0, which would otherwise vanish.
        float wanted = face->Wanted().x, room = face->Object()->Rect()->Size().x;
        face->Object()->SetLocalScale(Vector3(room > 0 && wanted > room ? room / wanted : 1));
    }
    bool isOn = isAllowed_ && !isSpent_ && state != AdBtnState::Loading;
    if (light_) light_->SetActive(isOn);
    // Without a couponPlate_, the button keeps one sprite for every state.
    if (!couponPlate_.empty()) {
        auto* image = Need<Image>(Object());
        // Remember the sprite before the button can turn grey. Awake() would be too late, because SetTitle() may be called earlier.
        if (plate_.empty()) plate_ = image->SpriteName();
        if (isOn) image->SetSprite(state == AdBtnState::Coupon ? couponPlate_ : plate_);
    }
    Need<Button>(Object())->SetInteractable(isOn);  // turns the new sprite grey again while the SpendGuard waits
}

void WatchVideo(const std::string& place, Callback<void()> seen) {
    IRewardedVideos& videos = Service<IRewardedVideos>();
    if (!videos.IsRewardADReady()) return;
    // The place "GetFreeMoney" is reported as "RV_G_GetFreeMoney".
    videos.ShowRewardAD("RV_G_" + place, {NoOwner, [seen](bool isSeen) {
                                              if (isSeen) seen();
                                              else PromptPopPanel::ShowStr(Localized("ShopPanel_TryLater"));  // the video couldn't be shown
                                          }});
}
