#include "ui/hud/TopPanel.h"

#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/RollingNumber.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/IBadges.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITutorials.h"
#include "ui/hud/MainPanel.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/Wallet.h"

class TopPanelCom : public PanelView {
    LISTED
public:
    Ref<CanvasGroup> CurrencyCanvasGroup, TaskCanvasGroup;
    Ref<RollingNumber> MoneyNum;
    Ref<Text> IncomeNum, GemNumTxt, StarNumTxt, CouponNumTxt, CPointNumTxt, ProgressTxt;
    Ref<Button> AddBtn, StarAddBtn, CouponAddBtn, CPointAddBtn, TaskBtn;
    Ref<AnimateSlider> progressBar;
    Ref<GameObject> CPointRoot, Stars, StarHand, StarRewardBg, TouchMask;
    void Awake() override {
        Bind(CurrencyCanvasGroup, "Top/Currency");
        Bind(MoneyNum, "Top/Currency/Money/MoneyNum");
        Bind(IncomeNum, "Top/Currency/Money/IncomeNum");
        Bind(GemNumTxt, "Top/Currency/Other/GemRoot/GemNum");
        Bind(AddBtn, "Top/Currency/Other/AddBtn");
        Bind(StarNumTxt, "Top/Currency/Other_1/Star/StarNum");
        Bind(StarAddBtn, "Top/Currency/Other_1/Star/AddBtn");
        Bind(CouponNumTxt, "Top/Currency/Other_1/Coupon/CouponNum");
        Bind(CouponAddBtn, "Top/Currency/Other_1/Coupon/AddBtn");
        Bind(CPointRoot, "Top/Currency/Other_1/CPoint");
        Bind(CPointNumTxt, "Top/Currency/Other_1/CPoint/Num");
        Bind(CPointAddBtn, "Top/Currency/Other_1/CPoint/AddBtn");
        Bind(TaskBtn, "Top/Star");
        Bind(TaskCanvasGroup, "Top/Star");
        Bind(Stars, "Top/Star/Stars");
        Bind(progressBar, "Top/Star/Progress/MissionBar");
        Bind(ProgressTxt, "Top/Star/Progress/MissionBar/Num");
        Bind(StarHand, "Top/Star/Hand");
        Bind(StarRewardBg, "Top/Star/RewardBg");
        Bind(TouchMask, "Top/Mask");
    }
};
FIELDS_OF(TopPanelCom, PanelView)
PANEL(TopPanel)

static PlayerModel& Player() { return *DataStatic::player(); }
static ChapterModel& Chapter() { return *Player().GetCurrentNormalChapter(); }

// ---------------------------------------------------------------- opening
void TopPanel::Init() {
    canBack = false;
    m_panel = View<TopPanelCom>();
    for (int i = 0; i < Chapter().GetStarNum() && i < m_panel->Stars->ChildCount(); ++i) m_panel->Stars->Child(i)->SetActive(true);
    OnStarChange();
    UpdateView();
    BindButtons();
    for (Events news : {Events::OnUpdateUI, Events::UpdateBuffInfo}) Listen(news, {this, &TopPanel::UpdateView});
    for (Events news : {Events::OnMainMoneyChange, Events::OnMachineUpgrade, Events::OnMachineUnlock}) Listen(news, {this, &TopPanel::UpdateMoney});
    Listen(Events::OnCurrencyChange, {this, &TopPanel::UpdateCurrency});
    Listen(Events::OnStarExAdd, {this, &TopPanel::OnStarChange});
    Listen(Events::OnStarAdd, {this, &TopPanel::OnStarAdd});
    Listen(Events::OnMissionShowChange, {this, &TopPanel::OnMissionShowChange});
    Listen(Events::OnTutorialShowMissionHand, {this, [this](const EventArgs&) { m_panel->StarHand->SetActive(isTutorialOpenHand = true); }});
    Listen(Events::OnTutorial, {this, [this](const EventArgs&) { m_panel->StarHand->SetActive(false); }});
    Listen(Events::OnTutorialFinish, {this, &TopPanel::OnTutorialFinish});
    Listen(Events::OnMoveMainNode, {this, &TopPanel::OnMoveMainNode});
    Listen(Events::OnForceMoveMainNode, {this, &TopPanel::OnForceMoveMainNode});
    Listen(Events::OnCantTouchTopPanel, {this, [this](const EventArgs& args) { m_panel->TouchMask->SetActive(args.Get<bool>(0)); }});
    Listen(Events::OnRestaurantBuildStateChange, {this, &TopPanel::ShowConstructionPoints});
    Listen(Events::OnGetManagerCards, {this, &TopPanel::OnGetManagerCards});
    Mgr::uiMgr()->Dims.Add({this, [this](bool isDimmed) { isDimmed_ = isDimmed, ShowStars(); }});
    OnTutorialFinish();
    ShowConstructionPoints();
}

void TopPanel::BindButtons() {
    auto sells = [this](Button& button, ePropId kind) { button.OnClick().Add({this, [kind] { Wallet::Of(kind).GetMore("TopPanel"); }}); };
    sells(*m_panel->AddBtn, ePropId::Gem);
    sells(*m_panel->StarAddBtn, ePropId::Star);
    sells(*m_panel->CouponAddBtn, ePropId::Coupon);
    sells(*m_panel->CPointAddBtn, ePropId::ConstructionPoints);
    m_panel->TaskBtn->OnClick().Add({this, [this] { m_panel->StarHand->SetActive(isTutorialOpenHand = false); }});
}

void TopPanel::ChangeTopPanelShow(bool isShown) { m_go()->SetActive(isShown); }

void TopPanel::OnTutorialFinish() {
    bool isShopOpen = Ask<ITutorials>().HasFinishShopTutorial();
    for (Button* button : {m_panel->AddBtn.Get(), m_panel->StarAddBtn.Get(), m_panel->CouponAddBtn.Get()}) button->Object()->SetActive(isShopOpen);
    Ask<IBadges>().InspectMission();
}

void TopPanel::ShowConstructionPoints() {
    if (Player().GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock) m_panel->CPointRoot->SetActive(true);
}

// ---------------------------------------------------------------- counters
// What comes in each second; a small harbour's part of a coin counts too.
static std::string PerSecond(const BigInteger& perMinute) {
    if (perMinute.Sign() <= 0) return "";
    if (perMinute >= 600) return "+" + StringUtils::GetNumStr(perMinute / 60) + "/s";
    return fmt::format("+{:g}/s", std::max(std::round(perMinute.ToFloat() / 6), 1.0f) / 10);
}

void TopPanel::UpdateView() {
    UpdateMoney();
    UpdateGems();
    m_panel->StarNumTxt->SetText(StringUtils::GetNumStr(Player().GetStar()));
    m_panel->CouponNumTxt->SetText(StringUtils::GetNumStr(Ask<IShop>().GetCoupons()));
}

void TopPanel::UpdateMoney() {
    if (BigInteger money = Player().GetMoney(); money != m_panel->MoneyNum->Amount()) m_panel->MoneyNum->Show(money);
    m_panel->IncomeNum->SetText(PerSecond(Player().GetAllMachineIncomePerMin()));
    FitMoney();
    m_panel->CPointNumTxt->SetText(StringUtils::GetNumStr(Player().GetConstructionPoints()));
}

// Both numbers stay within their capsule, however much he owns.
void TopPanel::FitMoney() {
    constexpr float Room = 166, Large = 30, Small = 20;
    Text *money = m_panel->MoneyNum->Object()->Get<Text>(), *income = m_panel->IncomeNum.Get();
    float width = money->Preferred().x * Large / money->FontSize() + income->Preferred().x * Small / income->FontSize();
    float scale = std::min(1.0f, Room / std::max(width, 1.0f));
    if (std::abs(money->FontSize() - Large * scale) < 0.5f) return;
    money->SetFontSize(Large * scale);
    income->SetFontSize(Small * scale);
}

// More gems light up green before they count; fewer are written at once.
void TopPanel::UpdateGems() {
    Text& text = *m_panel->GemNumTxt;
    std::string now = std::to_string(Player().GetGem());
    bool isFirst = std::exchange(_isFirstOpenPanel, false);
    if (text.GetText() == now) return;
    Tweens::KillAll(text.Object());
    bool isMore = !isFirst && Player().GetGem() > std::atoi(text.GetText().c_str());
    Color ink = m_panel->StarNumTxt->Color();
    text.SetColor(isMore ? m_panel->IncomeNum->Color() : ink);
    if (!isMore) return text.SetText(now);
    Tweens::Scale(text.Object(), 1, 0.3f).SetDelay(0.1f).OnComplete({&text, [&text] { text.SetText(std::to_string(Player().GetGem())); }});
    Tweens::ColorTo(&text, ink, 0.5f).SetDelay(0.1f).SetEase(Ease::Linear);
}

// [kind, whether it flies]
void TopPanel::UpdateCurrency(const EventArgs& args) {
    if (!m_go()->ActiveInHierarchy()) return;
    bool flies = args.GetOr(1, false);
    FlightTarget* counter = flies ? FlightTarget::Of(args.Get<ePropId>(0)) : nullptr;
    if (flies && !counter) counter = FlightTarget::Of(ePropId::Money);
    if (!counter) return EvtDispatcher::Trigger(Events::OnUpdateUI);
    counter->Fly({0, 0, 0}, 15, {this, [this] {
                                     m_panel->MoneyNum->RollTo(Player().GetMoney());
                                     EvtDispatcher::Trigger(Events::OnUpdateUI);
                                 }});
}

void TopPanel::OnGetManagerCards() {
    FlightTarget* managers = m_go()->ActiveInHierarchy() ? FlightTarget::Of(ePropId::AddManager) : nullptr;
    if (managers) managers->Fly({0, 0, 0}, 20, {}, {"ManagerTC/ic_card_blue", "ManagerTC/ic_card_purple"});
}

// ---------------------------------------------------------------- the chapter's stars
void TopPanel::OnStarChange() {
    m_panel->progressBar->SetValue(Chapter().GetStarProgress());
    m_panel->ProgressTxt->SetText(fmt::format("{}/{}", Chapter().GetCurStarExp(), Chapter().GetCurStarMaxExp()));
}

void TopPanel::OnStarAdd() {
    GameObject* star = m_panel->Stars->Child(Chapter().GetStarNum() - 1);
    if (!star) return;
    star->SetLocalScale(Vector3(0));
    star->SetActive(true);
    Tweens::Scale(star, 1, 0.5f).SetEase(Ease::OutBack);
    OnStarChange();
}

void TopPanel::OnMissionShowChange(const EventArgs& args) {
    bool isAnyFinished = args.Get<int>(0) > 0;
    m_panel->StarRewardBg->SetActive(isAnyFinished);
    bool needsHand = NeedsHand(isAnyFinished);
    m_panel->StarHand->SetActive(needsHand);
    AppStatic().isShowMissionHand = needsHand;
}

// Who has never taken a reward is shown where it waits.
bool TopPanel::NeedsHand(bool isAnyFinished) const {
    if (isTutorialOpenHand) return true;
    if (!isAnyFinished || Ask<ITutorials>().IsPanelOpen() || AppStatic().isCanShowMissionHand || Chapter().GetStarNum() > 0) return false;
    int chapter = Player().GetCurrentChapterUseIndex(), experience = Chapter().GetCurStarExp();
    return (chapter == 0 && experience < 2) || (chapter == 1 && experience < 1);
}

// ---------------------------------------------------------------- room for other panels
static void FadeIn(CanvasGroup& group) {
    Tweens::KillAll(group.Object());
    group.SetBlocksTouches(true);
    Tweens::Fade(&group, 1, 0.5f).SetEase(Ease::Linear);
}

// The stars make room, for sheets and for dialogs; what the player owns stays.
void TopPanel::ShowStars() {
    CanvasGroup& stars = *m_panel->TaskCanvasGroup;
    bool isShown = !isAway_ && !isDimmed_;
    if (stars.BlocksTouches() == isShown) return;
    if (isShown) return FadeIn(stars);
    Tweens::KillAll(stars.Object());
    stars.SetBlocksTouches(false);
    Tweens::Fade(&stars, 0, 0.1f).SetEase(Ease::Linear);
}

void TopPanel::OnMoveMainNode(const EventArgs& args) {
    if (std::exchange(isLedToTasks_, false)) return;
    if (!args.Get<bool>(0)) isAway_ = true, ShowStars();
    else if (MainPanel::IsComingBack()) OnForceMoveMainNode();
}

void TopPanel::OnForceMoveMainNode() {
    isAway_ = false;
    ShowStars();
    if (!m_panel->CurrencyCanvasGroup->BlocksTouches()) FadeIn(*m_panel->CurrencyCanvasGroup);
}
