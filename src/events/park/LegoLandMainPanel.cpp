/*
 * Runs the park's screen: Init() wires the buttons, subscribes to events and model signals, and
 * then draws the current state once. A tap on the dice button goes to LegoLandSystem, whose
 * playing state comes back through OnChangeMainPanelMask() and locks or frees the menu. A
 * multiplier for the next reward is first shown as a rising tip and then as a badge on the dice
 * button. The tutorial hand is also checked in OnSecond().
 */
#include "events/park/LegoLandMainPanel.h"

#include "core/Events.h"
#include "core/components/UIShader.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "events/park/LegoLandInitCom.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandSystem.h"
#include "events/park/LegoLandTokenCollectionPanel.h"
#include "events/park/LegoMachineBaseCom.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/SurpButton.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "tutorial/TutorialModel.h"
#include "ui/hud/BubbleHost.h"
#include "ui/hud/UnlockTours.h"
#include "ui/hud/VipArrivals.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/VipNodeCom.h"

// Each part is found by its path below the panel, so renaming or moving an object in the layout
// needs the same change here.
class LegoLandMainPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> RightMenuRect{this, "Center/RightMenu"};
    Part<GameObject> TutorialHand{this, "Bottom/StartBtn/Hand"};
    Part<GameObject> NextRewardBtnGo{this, "Bottom/StartBtn/NextReward"};
    Part<GameObject> NextRewardTipGo{this, "RewardTip"};
    Part<Button> HomeBtn{this, "Center/RightMenu/Home"};
    Part<Button> TokensBtn{this, "Bottom/Tokens"};
    Part<Button> ShopBtn{this, "Bottom/Shop"};
    Part<Button> WelcomePackButton{this, "Center/LeftMenu/WelcomePackNode"};
    Part<Button> TycoonPackButton{this, "Center/LeftMenu/TycoonPackNode"};
    Part<SurpButton> StartBtn{this, "Bottom/StartBtn"};
    Part<Text> StartBtnText{this, "Bottom/StartBtn/Count/Txt"};
    Part<Text> NextRewardBtnTxt{this, "Bottom/StartBtn/NextReward/Txt"};
    Part<Text> NextRewardTipTxt{this, "RewardTip/Txt"};
    Part<VipNodeCom> CoinVIP{this, "Center/Activity/Coin"};
    Part<VipNodeCom> DiceVIP{this, "Center/Activity/Dice"};
    // These two groups are dimmed together when the panel is locked. RewardTip lies outside both,
    // so the tip keeps its full strength.
    Part<CanvasGroup> playButtonCanvasGroup{this, "Bottom"};
    Part<CanvasGroup> Sides{this, "Center"};
};
FIELDS_OF(LegoLandMainPanelCom, PanelView)
PANEL(LegoLandMainPanel)

LegoLandMainPanel::LegoLandMainPanel() = default;
// Defined here, where BubbleHost and UnlockTours are complete types; unique_ptr needs that to
// delete them.
LegoLandMainPanel::~LegoLandMainPanel() = default;

// The place where a ride's manager works; null for managers of other worlds.
static GameObject* ManagerPlace(int managerId) {
    ManagerModel* manager = DataStatic::player()->GetManagerById(managerId);
    // The type is checked before the position id is used, because that id is looked up among the
    // park's rides and would mean nothing for a manager of another world.
    bool isHere = manager && manager->Type() == eManagerType::LegoLand;
    LegoMachineBaseCom* ride = isHere ? LegoLandInitCom::GetMachineComById(manager->GetPositionId()) : nullptr;
    return ride ? ride->GetManager() : nullptr;
}

void LegoLandMainPanel::Init() {
    WorldHud::Init();
    // Everything below reaches the widgets through m_panel, so it has to be set before any handler
    // or first drawing.
    m_panel = View<LegoLandMainPanelCom>();
    bubbles_ = std::make_unique<BubbleHost>(*m_go());
    // The tours get the panel's lock as a callback, and ManagerPlace to find the spot of a
    // manager.
    tours_ = std::make_unique<UnlockTours>(Callback<void(bool)>(this, &LegoLandMainPanel::OnChangeMainPanelMask), &ManagerPlace);
    m_panel->HomeBtn->OnClick().Add({this, [] { DataStatic::player()->ChangeChapter(GameType::Normal, -1); }});
    m_panel->TokensBtn->OnClick().Add({this, [] { LegoLandTokenCollectionPanel::AddPanel(); }});
    m_panel->ShopBtn->OnClick().Add({this, [] { OpenShop("", "LegoLandMainPanel"); }});
    m_panel->StartBtn->SetCanContinuousClick(false);
    m_panel->StartBtn->OnClick().Add({this, &LegoLandMainPanel::OnStart});
    // At zero rolls OnDiceThrowTimesChanged() disables the button, and a tap leads to the dice in
    // the shop instead.
    m_panel->StartBtn->onClickDisModel().Add({this, [] { OpenShop("LegoDice1", "LegoLandMainPanelDice"); }});
    m_panel->WelcomePackButton->OnClick().Add({this, [] { ChapterGiftPanel::AddPanel(GameType::LegoLand, 1); }});
    m_panel->TycoonPackButton->OnClick().Add({this, [] { ChapterGiftPanel::AddPanel(GameType::LegoLand, 2); }});
    m_panel->CoinVIP->Init(EVipType::LegoLandCoin, VipArrivals::VipActiveTime);
    m_panel->DiceVIP->Init(EVipType::LegoLandDice, VipArrivals::VipActiveTime);

    // A purchase, the end of the tutorial or a newly opened ride can change whether a pack is
    // offered, so both packs are checked again after each of these events.
    for (Events news : {Events::OnBuyChapterBag, Events::OnBuyWeekendPack, Events::OnTutorialFinish, Events::OnLegoMachineUnlocked}) {
        Listen(news, {this, &LegoLandMainPanel::InitWelcomePack});
        Listen(news, {this, &LegoLandMainPanel::InitTycoonPack});
    }
    // [factor on the next reward, or 0]
    Listen(Events::OnLegoLandShowRewardBubble, {this, [this](const EventArgs& args) { OnTokenNextReward(args.Get<int>(0)); }});
    // [whether to show the next roll's bonus]
    Listen(Events::OnLegoLandShowDiceReward, {this, [this](const EventArgs& args) { OnLegoLandShowDiceReward(args.Get<bool>(0)); }});
    Listen(Events::ChangeLanguage, {this, &LegoLandMainPanel::WriteNextReward});
    // [whether the pass is folded]
    Listen(Events::OnLegoLandBattlePassChange, {this, [this](const EventArgs& args) { PlaceRightMenu(args.Get<bool>(0), 0.3f); }});
    LegoLandSystem::Inst().onPlayingStateChanged.Add({this, &LegoLandMainPanel::OnChangeMainPanelMask});
    LegoLandModel& park = LegoLandModel::Inst();
    park.onThrowTimesChanged.Add({this, &LegoLandMainPanel::OnDiceThrowTimesChanged});

    // The signals report later changes only, so the state at opening is drawn by hand from here
    // on. Zero seconds puts the menu in place without a movement.
    PlaceRightMenu(park.HideTopBattlePass(), 0);
    InitWelcomePack();
    InitTycoonPack();
    OnDiceThrowTimesChanged(park.NumberOfThrows());
    InitRemainReward();
}

CanUnlockTip* LegoLandMainPanel::GetUnlockTipCom() const { return bubbles_->GetUnlockTipCom(); }

// ---------------------------------------------------------------- dice
void LegoLandMainPanel::OnStart() {
    TutorialModel& tutorials = TutorialModel::Inst();
    // The step is advanced before the roll starts, so whatever the roll triggers already finds
    // step 2.
    if (tutorials.OpenLegoLandTutorialIndex() == 1) tutorials.SetLegoLandTutorialIndex(2);
    LegoLandSystem::Inst().ValuedDicePlay();
}

void LegoLandMainPanel::OnDiceThrowTimesChanged(int value) {
    m_panel->StartBtnText->SetText(DiceRoller::Left(value));
    m_panel->StartBtn->SetInteractable(value > 0);
}

void LegoLandMainPanel::RefreshTutorialHand() {
    const LegoLandModel& park = LegoLandModel::Inst();
    // The hand needs all four conditions. DicePlayTimes() > 0 keeps it hidden before an event's
    // first roll, and the last one hides it when no roll is left to point at.
    m_panel->TutorialHand->SetActive(AppStatic().CantOpenPanelBtn && park.DicePlayTimes() > 0 && !LegoLandSystem::Inst().IsPlaying() && park.NumberOfThrows() > 0);
}
// Checking each second catches changes of CantOpenPanelBtn, for which this panel listens to no
// event.
void LegoLandMainPanel::OnSecond() { RefreshTutorialHand(); }

// ---------------------------------------------------------------- locked menu
void LegoLandMainPanel::OnChangeMainPanelMask(bool isOn) {
    // A request to unlock is overruled while the board plays: with isOn false and a roll running,
    // the panel stays locked.
    isOn |= LegoLandSystem::Inst().IsPlaying();
    // CantOpenPanelBtn locks less than isOn. If only this flag is set, the four buttons below turn
    // gray and stop reacting, but the dice keeps its colour and the groups stay at full alpha.
    bool isLocked = isOn || AppStatic().CantOpenPanelBtn;
    WorldHud::OnChangeMainPanelMask(isOn);
    EvtDispatcher::Trigger(Events::OnCantTouchTopPanel, {isLocked});
    m_panel->RightMenuRect->SetActive(!AppStatic().CantOpenPanelBtn);
    RefreshTutorialHand();
    auto* dice = m_panel->StartBtn->Object()->Get<Image>();
    // This changes only the look of the dice. Whether its button reacts depends on the number of
    // rolls left.
    if (isOn) UIShader::SetUIGray(dice, 1);
    else UIShader::Recovery(dice);
    // The buttons are looked up by name below "Bottom", and each must have a child "IconImg".
    for (const char* name : {"DoubleRevenue", "Tokens", "Manager", "Shop"}) {
        GameObject* button = Need<GameObject>(m_panel->playButtonCanvasGroup->Object(), name);
        Need<Button>(button)->SetInteractable(!isLocked);
        Image* picture = Need<Image>(button, "IconImg");
        if (isLocked) UIShader::SetUIGray(picture, 0.7f);
        else UIShader::Recovery(picture);
    }
    for (CanvasGroup* group : {m_panel->playButtonCanvasGroup.Get(), m_panel->Sides.Get()}) {
        // A fade that still runs is ended first; otherwise a quick lock and unlock would pull the
        // alpha in two directions.
        Tweens::KillAll(group->Object());
        Tweens::Fade(group, isOn ? 0.5f : 1, 0.2f).SetEase(Ease::Linear);
    }
}

// If the event ends during a roll, the screen stays until the board has come to rest.
bool LegoLandMainPanel::IsOver() { return LegoLandModel::Inst().IsPast() && !LegoLandSystem::Inst().IsPlaying(); }
void LegoLandMainPanel::OnReturn(bool) {
    // Applies the current lock again, since the flags it depends on may have changed in the
    // meantime. The tours go on after that.
    OnChangeMainPanelMask(isInputBlocked);
    tours_->Go();
}

// ---------------------------------------------------------------- multiplier of the next roll
void LegoLandMainPanel::InitRemainReward() {
    const LegoLandModel& park = LegoLandModel::Inst();
    // Multipliers are saved in the record, so one that is still unused gets its badge back here,
    // without the tip.
    if (park.RewardMagnification() > 1 || park.DiceMagnification() > 1) ShowNextReward(true);
}

void LegoLandMainPanel::OnTokenNextReward(int magnification) {
    // A running tip has to stop first. Its routine would otherwise wake up after its wait, move
    // and hide the new tip and show the badge too early. As a stopped routine no longer hides its
    // tip, the next line does it.
    tip_.Stop();
    m_panel->NextRewardTipGo->SetActive(false);
    if (magnification < 2) return ShowNextReward(false);
    // Kept in a field so that the next call can stop it.
    tip_ = RaiseTip(magnification);
}

void LegoLandMainPanel::OnLegoLandShowDiceReward(bool show) { ShowNextReward(show); }

void LegoLandMainPanel::WriteNextReward() {
    const LegoLandModel& park = LegoLandModel::Inst();
    std::string twice = Localized("LegoLand_NextDiceRewards"), more = FillText(Localized("LegoLand_NextRewards"), park.RewardMagnification());
    // The dice bonus goes first: with two pairs of dice and a reward factor of 3, the badge shows
    // the dice text.
    m_panel->NextRewardBtnTxt->SetText(park.DiceMagnification() > 1 ? twice : more);
}

void LegoLandMainPanel::ShowNextReward(bool show) {
    GameObject* badge = m_panel->NextRewardBtnGo.Get();
    Tweens::KillAll(badge);
    // The text is written only when the badge appears, so a disappearing badge keeps its old text
    // while it shrinks.
    if (show) {
        WriteNextReward();
        badge->SetActive(true);
        badge->SetLocalScale(Vector3(0));
    }
    // Hiding shrinks the badge to 0 but leaves it active. Showing starts from 0 as well, set
    // above.
    Tweens::Scale(badge, show ? 1 : 0, 0.4f).SetEase(show ? Ease::OutBack : Ease::InBack);
}

// The tip rises into place, rests and rises away. Then the badge on the dice button shows the multiplier.
Routine LegoLandMainPanel::RaiseTip(int magnification) {
    // The tip starts at y -400, reaches -300 after one second, stays there for another second and
    // leaves to -200 in a third.
    constexpr float Way = 100, Rise = 1, Rest = 1;
    GameObject* tip = m_panel->NextRewardTipGo.Get();
    auto* group = Need<CanvasGroup>(tip);
    Vector2 place(0, -300);
    m_panel->NextRewardTipTxt->SetText(fmt::format("×{}", magnification));
    Tweens::KillAll(tip);
    tip->SetActive(true);
    group->SetAlpha(0);
    tip->Rect()->SetAnchoredPosition(place - Vector2(0, Way));
    Tweens::AnchorMove(tip, place, Rise);
    Tweens::Fade(group, 1, 0.6f);
    // The tweens run beside the routine, so this wait has to cover both the rise and the rest.
    co_await Seconds(Rise + Rest);
    Tweens::AnchorMove(tip, place + Vector2(0, Way), Rise).SetEase(Ease::InQuad);
    // The delay of 0.4 and the fade of 0.6 add up to the one second of the movement, so the tip is
    // fully faded when it is switched off.
    Tweens::Fade(group, 0, 0.6f).SetDelay(0.4f).SetEase(Ease::InQuad);
    co_await Seconds(Rise);
    tip->SetActive(false);
    ShowNextReward(true);
}

// ---------------------------------------------------------------- buttons at the sides
// The welcome pack appears after the tutorial, the tycoon pack when the fifth ride is open.
void LegoLandMainPanel::InitWelcomePack() {
    // A finished tutorial isn't enough while OpenTutorialPanel is set; the pack waits until a
    // later check finds it cleared.
    bool isTaught = TutorialModel::Inst().HasFinishLegoLandTutorial() && !AppStatic().OpenTutorialPanel;
    GiftPack::Of(GameType::LegoLand, 1).ShowOn(*m_panel->WelcomePackButton->Object(), isTaught);
}
void LegoLandMainPanel::InitTycoonPack() {
    // 5 is the ride's id, not its index. If no ride has it, the pack isn't offered.
    const LegoLandMachineModel* fifth = LegoLandModel::Inst().GetMachineModel(5);
    GiftPack::Of(GameType::LegoLand, 2).ShowOn(*m_panel->TycoonPackButton->Object(), fifth && fifth->IsUnlock());
}

void LegoLandMainPanel::PlaceRightMenu(bool isFolded, float seconds) {
    // While the pass is unfolded, the menu sits 126 units lower than while it is folded.
    Vector2 place(-22, isFolded ? -242.0f : -368.0f);
    Tweens::KillAll(m_panel->RightMenuRect.Get());
    if (seconds > 0) Tweens::AnchorMove(m_panel->RightMenuRect.Get(), place, seconds).SetEase(Ease::InOutSine);
    else m_panel->RightMenuRect->Rect()->SetAnchoredPosition(place);
}
