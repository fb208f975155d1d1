#include "ui/hud/TopPanel.h"

#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/RollingNumber.h"
#include "models/PerMinuteText.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/Winnings.h"
#include "ui/pieces/Wallet.h"
#include "world/production/FactoryIncome.h"

class TopPanelCom : public PanelView {
    REFLECTED
public:
    Part<CanvasGroup> TaskCanvasGroup{this, "Top/Star"};
    Part<RollingNumber> MoneyNum{this, "Top/Currency/Money/MoneyNum"};
    Part<Text> IncomeNum{this, "Top/Currency/Money/IncomeNum"};
    Part<Text> ProgressTxt{this, "Top/Star/Progress/MissionBar/Num"};
    Part<Button> AddBtn{this, "Top/Currency/Other/AddBtn"};
    Part<Button> StarAddBtn{this, "Top/Currency/Other_1/Star/AddBtn"};
    Part<Button> CouponAddBtn{this, "Top/Currency/Other_1/Coupon/AddBtn"};
    Part<AnimateSlider> progressBar{this, "Top/Star/Progress/MissionBar"};
    Part<GameObject> CPointRoot{this, "Top/Currency/Other_1/CPoint"};
    Part<GameObject> Stars{this, "Top/Star/Stars"};
    Part<GameObject> StarHand{this, "Top/Star/Hand"};
    Part<GameObject> StarRewardBg{this, "Top/Star/RewardBg"};
    Part<GameObject> StarCompleteEffect{this, "Top/Star/Glow"};
};
FIELDS_OF(TopPanelCom, PanelView)
PANEL(TopPanel)

static ChapterModel& Chapter() { return *Player().GetCurrentNormalChapter(); }

// ---------------------------------------------------------------- opening
void TopPanel::Init() {
    WorldTopBar::Init();
    m_panel = View<TopPanelCom>();
    gain_ = m_panel->IncomeNum->Color();
    for (int i = 0; i < Chapter().GetStarNum() && i < m_panel->Stars->ChildCount(); ++i) m_panel->Stars->Child(i)->SetActive(true);
    OnStarChange();
    UpdateView();
    for (Events news : {Events::OnMachineUpgrade, Events::OnMachineUnlock}) Listen(news, {this, &TopPanel::UpdateMoney});
    Winnings::Changed().Add({this, &TopPanel::OnWinnings});
    Listen(Events::OnStarExAdd, {this, &TopPanel::OnStarChange});
    Listen(Events::OnStarAdd, {this, &TopPanel::OnStarAdd});
    Listen(Events::OnMissionShowChange, {this, &TopPanel::OnMissionShowChange});
    // [whether to show the hand], or [] to show it
    Listen(Events::OnTutorialShowMissionHand, {this, [this](const EventArgs& args) { m_panel->StarHand->SetActive(isTutorialOpenHand = args.GetOr(0, true)); }});
    Listen(Events::OnTutorial, {this, [this](const EventArgs&) { m_panel->StarHand->SetActive(false); }});
    Listen(Events::OnTutorialFinish, {this, &TopPanel::OnTutorialFinish});
    Listen(Events::OnRestaurantBuildStateChange, {this, &TopPanel::ShowConstructionPoints});
    Mgr::uiMgr()->Dims.Add({this, [this](bool isDimmed) { isDimmed_ = isDimmed; ShowStars(); }});
    Listen(Events::OnHasNoADChange, {this, &TopPanel::OnTutorialFinish});
    OnTutorialFinish();
    ShowConstructionPoints();
    WatchBelts();
}

void TopPanel::OnTutorialFinish() {
    bool isShopOpen = Service<ITutorials>().HasFinishShopTutorial();
    for (Button* button : {m_panel->AddBtn.Get(), m_panel->StarAddBtn.Get(), m_panel->CouponAddBtn.Get()}) button->Object()->SetActive(isShopOpen);
    if (Service<IShop>().HasNoad()) m_panel->CouponAddBtn->Object()->SetActive(false);
    Service<IBadges>().InspectMission();
}

void TopPanel::ShowConstructionPoints() {
    if (Player().GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock) m_panel->CPointRoot->SetActive(true);
}

// ---------------------------------------------------------------- counters
void TopPanel::UpdateView() {
    WorldTopBar::UpdateView();
    UpdateMoney();
}

static BigInteger LandedMoney() { return std::max(Player().GetMoney() - Winnings::PendingAmount(ePropId::Money), BigInteger()); }

void TopPanel::UpdateMoney() {
    if (DataStatic::isSceneChange()) return;  // during the change to the next chapter, the model already has the new chapter's coins
    if (BigInteger money = LandedMoney(); money != m_panel->MoneyNum->Amount()) m_panel->MoneyNum->Follow(money);
    BigInteger income = FactoryIncome::Inst().PerMinute();
    m_panel->IncomeNum->SetText("+" + PerMinuteText(income));
    m_panel->IncomeNum->SetColor(income.Sign() > 0 ? gain_ : Color(0.38f, 0.46f, 0.5f, 1));  // grey while nothing runs
    m_panel->IncomeNum->Object()->SetActive(Player().GetAllMachineIncomePerMin().Sign() > 0);
    WorldTopBar::UpdateMoney();
}

// Updates the income every second, because no event reports a belt that stops.
Routine TopPanel::WatchBelts() {
    for (;;) {
        UpdateMoney();
        co_await Seconds(1);
    }
}

void TopPanel::OnWinnings(bool haveLanded) {
    if (haveLanded) m_panel->MoneyNum->RollTo(LandedMoney());
    else m_panel->MoneyNum->Show(LandedMoney());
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

// [1 if a finished mission isn't claimed yet, otherwise 0]
void TopPanel::OnMissionShowChange(const EventArgs& args) {
    bool isAnyFinished = args.Get<int>(0) > 0;
    m_panel->StarRewardBg->SetActive(isAnyFinished);
    m_panel->StarCompleteEffect->SetActive(isAnyFinished);
    bool needsHand = NeedsHand(isAnyFinished);
    m_panel->StarHand->SetActive(needsHand);
    AppStatic().isShowMissionHand = needsHand;
}

// Whether a hand points at the stars. A tutorial or a hint can request it; otherwise, it is only for new players who can take a reward.
bool TopPanel::NeedsHand(bool isAnyFinished) const {
    if (isTutorialOpenHand) return true;
    if (!isAnyFinished || Service<ITutorials>().IsPanelOpen() || AppStatic().isCanShowMissionHand || Chapter().GetStarNum() > 0) return false;
    int chapter = Player().GetCurrentChapterUseIndex(), experience = Chapter().GetCurStarExp();
    return (chapter == 0 && experience < 2) || (chapter == 1 && experience < 1);
}

// ---------------------------------------------------------------- while other panels are open
// The stars fade out for sheets and dialogs; the counters stay.
void TopPanel::ShowStars() {
    CanvasGroup& stars = *m_panel->TaskCanvasGroup;
    bool isShown = !isAway_ && !isDimmed_;
    if (stars.BlocksTouches() == isShown) return;
    Tweens::KillAll(stars.Object());
    stars.SetBlocksTouches(isShown);
    Tweens::Fade(&stars, isShown ? 1.0f : 0.0f, isShown ? 0.5f : 0.1f).SetEase(Ease::Linear);
}

void TopPanel::OnCover(bool isCovered) {
    if (std::exchange(expectsMissionPanel_, false)) return;
    isAway_ = isCovered;
    ShowStars();
}
