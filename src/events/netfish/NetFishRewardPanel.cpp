/*
 * Shows the result of a round in two steps and pays its rewards. LeftReward() lists the fulfilled
 * missions one by one, while the score rolls up and shells light up on the bar. A tap on the skip
 * button stops that and starts RightReward(), which shows the final score and pays one kind of
 * reward after another. Scores and rewards come from the shared NetFishRound, and curScore only
 * drives the display. Closing the panel pays whatever is still open, so an interrupted sequence
 * loses no reward.
 */
#include "events/netfish/NetFishRewardPanel.h"

#include "core/StringUtils.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Fingers.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishRound.h"
#include "events/netfish/NetFishTopPanel.h"
#include "framework/ui/Panel.h"
#include "framework/ui/StillPicture.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/RollingNumber.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/TaskRewardItemCom.h"

// A row for a mission that the catch has fulfilled.
class NetFishGoalsItemCom : public PanelView {
    REFLECTED
public:
    Part<Image> IconGroup{this, "Icon"};
    Part<Text> DesTxt{this, "DesTxt"};
    void Initialize(const NetFishingMissionModel& mission, int count);
    void OpenIcon() { Tweens::Fade(IconGroup.Get(), 1, 1); }
};
FIELDS_OF(NetFishGoalsItemCom, PanelView)

class NetFishRewardPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> LeftMenu{this, "Top/LeftContent"};
    Part<GameObject> RightMenu{this, "Top/RightContent"};
    // Pattern for a shell on the bar: InitTiers() clones it for each reward and activates the
    // clone.
    Part<GameObject> Tier{this, "Top/LeftContent/Progress/Tier"};
    Part<GameObject> RightRewardTrans{this, "Top/RightContent/RewardRoot"};
    Part<GameObject> NetFishRewardNode{this, "Top/RightContent/RewardRoot/RewardNode"};
    // Pattern for a mission's row, cloned in LeftReward().
    Part<NetFishGoalsItemCom> NetFishGoalsItemGo{this, "Top/LeftContent/Goals/Content/NetFishGoalsItem"};
    Part<CanvasGroup> GoalsGroup{this, "Top/LeftContent/Goals"};
    Part<RollingNumber> ScoreTxt{this, "Top/LeftContent/ScoreRoot/ScoreTxt"};
    Part<Text> AddTxt{this, "Top/LeftContent/ScoreRoot/AddTxt"};
    Part<Text> RightScoreTxt{this, "Top/RightContent/ScoreRoot/ScoreTxt"};
    Part<AnimateSlider> progressBarCom{this, "Top/LeftContent/Progress/MissionBar"};
    Part<Image> RightMenuIcon{this, "Top/RightContent/ScoreRoot/Badge"};
    // Serves as the "Next" button too: LeftReward() changes its title at the end, but a tap does
    // the same in both cases.
    Part<Button> SkipBtn{this, "Bottom/SkipBtn"};
    Part<Button> NextBtn{this, "Bottom/NextBtn"};
};
FIELDS_OF(NetFishRewardPanelCom, PanelView)
PANEL(NetFishRewardPanel)
PANEL_SAMPLE(NetFishRewardPanel)

// A shell on the score bar, with its reward below it. A tap on the reward shows the score at which the shell lights up. The next touch
// hides that score.
class NetFishRewardTargetScoreCom : public Component {
    REFLECTED
public:
    void Init(const std::string& str) {
        Need<Text>(target.Get(), "Txt")->SetText(str);
        IconTrans->OnClick().Add({this, &NetFishRewardTargetScoreCom::OnClickBtn});
    }
    void Update() override {
        if (target->ActiveSelf() && Pointers::HasTouchSince(shownIn_)) target->SetActive(false);
    }

private:
    void OnClickBtn() {
        GameObject* icon = IconTrans->Object();
        // Ends the tweens of an earlier tap, so that quick taps don't leave two animations working
        // on the same scale.
        for (GameObject* part : {target.Get(), icon}) Tweens::CompleteAll(part);
        target->SetActive(true);
        shownIn_ = Clock::Frame();
        target->SetLocalScale(Vector3(0));
        Tweens::Scale(target.Get(), 1, 0.3f);
        Sequence dip;
        dip.Append(Tweens::Scale(icon, 0.9f, 0.15f));
        dip.Append(Tweens::Scale(icon, 1, 0.15f));
    }
    Ref<GameObject> target;
    Ref<Button> IconTrans;
    // Frame of the tap that showed the score. Update() asks for touches since then, so that this
    // tap doesn't hide the score again at once.
    int shownIn_ = -1;
};
FIELDS_OF(NetFishRewardTargetScoreCom, Component, target, IconTrans)

static constexpr float Places[] = {0, 0.04f, 0.225f, 0.41f, 0.595f, 0.78f, 0.965f, 1};  // positions on the bar: its start, the shells, its end

// Places a score between the two neighbouring shells, in proportion to their targets. With targets
// 100 and 200 first, a score of 150 has reached one shell and gives Lerp(0.04, 0.225, 0.5) =
// 0.1325. A score equal to a target counts as reached. `targets` must be ascending and not empty,
// and `Places` has positions for six shells.
float NetFishRewardPanel::BarValue(int score, const std::vector<int>& targets) {
    size_t reached = size_t(std::ranges::upper_bound(targets, score) - targets.begin());
    // No next target is left to interpolate to. Exactly the last target stays at its shell, and a
    // higher score fills the bar.
    if (reached == targets.size()) return score > targets.back() ? 1 : Places[reached];
    int from = reached == 0 ? 0 : targets[reached - 1];
    return Math::Lerp(Places[reached], Places[reached + 1], float(score - from) / float(targets[reached] - from));
}

void NetFishRewardPanel::OpenPanel(std::shared_ptr<NetFishRound> round) {
    auto* panel = Mgr::uiMgr()->Add<NetFishRewardPanel>();
    // Without a panel nothing would pay the rewards later, so they are paid right here.
    if (panel) panel->InitData(std::move(round));
    else round->PayRest();
}

// Needs Init() to have run, because both halves use m_panel and _rewardTarget. The round is stored
// first, since they read it too.
void NetFishRewardPanel::InitData(std::shared_ptr<NetFishRound> round) {
    round_ = std::move(round);
    left_ = LeftReward();
    InitRightMenu();
}

void NetFishRewardPanel::ShowSample() {
    OpenPanel(std::make_shared<NetFishRound>(std::vector<NetFishRecordInfo>{{0, 90}, {1, 48}, {2, 26}, {3, 2}, {5, 1}}));
}

void NetFishRewardPanel::Init() {
    // Stays false until RightReward() has finished paying.
    canBack = false;
    m_panel = View<NetFishRewardPanelCom>();
    m_panel->ScoreTxt->SetWriter([](const BigInteger& score) { return score.ToString(); });
    m_panel->SkipBtn->OnClick().Add({this, &NetFishRewardPanel::OnClickSkipBtn});
    m_panel->NextBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<NetFishRewardPanel>(); }});
    InitTiers();
}

void NetFishRewardPanel::InitTiers() {
    float width = m_panel->progressBarCom->Object()->Rect()->Size().x;
    for (const NetFishingRewardModel& reward : NetFishModel::Inst().GetNetFishingRewardModels()) {
        // Added before its position is looked up: the size is then 1 for the first reward, which
        // gives Places[1], the first shell. _rewardTarget and tiers_ share their indices, and
        // SetMissionProcess() relies on that.
        _rewardTarget.push_back(reward.TargetFraction());
        GameObject* tier = m_panel->Tier->Clone(m_panel->Tier->Parent());
        tier->SetActive(true);
        // The position counts from the middle of the bar: at a width of 1000, the first shell is
        // at (0.04 - 0.5) * 1000 = -460.
        tier->Rect()->SetAnchoredPosition({(Places[_rewardTarget.size()] - 0.5f) * width, tier->Rect()->AnchoredPosition().y});
        RewardItem item = reward.GetRewardItem();
        Need<Image>(tier, "Icon/Picture")->SetSprite(TaskRewardItemCom::Picture(item.GetPropInfo()));
        Need<NetFishRewardTargetScoreCom>(tier)->Init(StringUtils::GetNumStr(reward.TargetFraction()));
        tiers_.emplace_back(tier);
    }
}

// ---------------------------------------------------------------- the score
static std::string TextOf(const NetFishingMissionModel& mission, int count) {
    std::string text = Localized(fmt::format("NetFishRewardPanel_Localization{}", mission.LocalizationId()));
    if (mission.IsSpecial()) return text;
    std::string fish = NetFishModel::Inst().GetLocalizationNetFishName(mission.TargetFishId());
    // This text takes only the name of the fish; the others take a number first and then the name.
    if (mission.LocalizationId() == 2) return FillText(text, fish);
    return FillText(text, mission.PaysRepeatedly() ? count : mission.TargetFishNum(), fish);
}

void NetFishGoalsItemCom::Initialize(const NetFishingMissionModel& mission, int count) {
    if (!mission.IsSpecial()) IconGroup->SetSprite("NetFishAtlas/" + NetFishModel::Inst().GetNetFishName(mission.TargetFishId()));
    // Invisible until OpenIcon() fades it in.
    IconGroup->SetAlpha(0);
    DesTxt->SetText(TextOf(mission, count));
}

Routine NetFishRewardPanel::LeftReward() {
    constexpr float Gap = 14;  // between two rows
    Tweens::Fade(m_panel->GoalsGroup.Get(), 1, 0.2f);
    co_await Seconds(0.2f);
    for (const NetFishRound::Mission& mission : round_->missions) {
        GameObject *original = m_panel->NetFishGoalsItemGo->Object(), *row = original->Clone(original->Parent());
        row->SetFirstSibling();
        row->SetActive(true);
        auto* goal = row->Get<NetFishGoalsItemCom>();
        goal->Initialize(*mission.model, mission.count);
        goal->OpenIcon();
        GameObject* list = row->Parent();  // the list moves down, so that the new row slides in at the top
        list->Rect()->SetAnchoredPosition({0, row->Rect()->Size().y + Gap});
        Tweens::AnchorMove(list, {0, 0}, 0.2f);
        co_await NextFrame();  // the layout needs a frame to resize the list
        bool isLonger = row->Parent()->Rect()->Size().y > m_panel->GoalsGroup->Object()->Rect()->Size().y;
        Need<GameObject>(m_panel->GoalsGroup->Object(), "Fade")->SetActive(isLonger);
        co_await Seconds(0.3f);
        co_await AddScore(mission.score, fmt::format("+{}", mission.score));
    }
    if (round_->partner > 1) {
        // The missions' scores are already on display, so only the difference to the final score
        // is added. If 200 is shown and the round's score is 300, the score grows by 100 while the
        // text shows the factor.
        co_await Seconds(0.6f);
        co_await AddScore(round_->score - curScore, fmt::format("×{:.1f}", float(round_->partner)));
    }
    // Change the button's title from "Skip" to "Next", because all scores are shown.
    Need<Text>(m_panel->SkipBtn->Object(), "Title")->SetText(Localized("NetFishRewardPanel_Next"));
}

Routine NetFishRewardPanel::AddScore(int points, std::string text) {
    constexpr float Stays = 0.7f, Leaves = 0.2f;
    curScore += points;
    Text* gain = m_panel->AddTxt.Get();
    // The text must be at its usual place when `place` is read below, because it is put back there
    // after rising. Its animation takes 0.7 + 0.2 = 0.9 seconds, but this routine waits only 0.6,
    // so an earlier one may still be running.
    Tweens::CompleteAll(gain->Object());
    gain->SetText(text);
    gain->SetAlpha(1);
    Vector2 place = gain->Object()->Rect()->AnchoredPosition();
    Sequence way;
    way.Insert(Stays, Tweens::AnchorMove(gain->Object(), place + Vector2(0, 30), Leaves));
    way.Insert(Stays, Tweens::Fade(gain, 0, Leaves));
    way.OnComplete({this, [gain, place] { gain->Object()->Rect()->SetAnchoredPosition(place); }});
    m_panel->ScoreTxt->RollTo(curScore);
    // Not awaited: the bar and its shells move while the score rolls.
    SetMissionProcess(curScore);
    co_await Seconds(0.6f);
}

Routine NetFishRewardPanel::SetMissionProcess(int score) {
    m_panel->progressBarCom->SetValue(BarValue(score, _rewardTarget));
    co_await Seconds(0.2f);
    // A score can reach several targets at once, and a later call can begin while this one still
    // waits. lit_ is shared and advances before each wait, so no shell lights up twice.
    while (lit_ < tiers_.size() && _rewardTarget[lit_] <= score) {
        AddTarget(lit_++);
        co_await Seconds(0.12f);  // so that each shell's sound is heard
    }
}

// `index` counts from 0, the pictures from 1. The shell gets its lit picture and a punch at once;
// a second image of it starts to rise towards the score after 0.4 seconds and fades out on the
// way.
void NetFishRewardPanel::AddTarget(size_t index) {
    constexpr float Waits = 0.4f, Rises = 0.4f, ToTheScore = 322;
    PlaySound("upgrade");
    GameObject* tier = tiers_[index].Get();
    auto* rising = Need<Image>(tier, "Rising");
    rising->Object()->SetActive(true);
    for (Image* shell : {rising, Need<Image>(tier, "Shell")}) shell->SetSprite(fmt::format("NetFish/tier_{}", index + 1));
    Tweens::AnchorMove(rising->Object(), {0, ToTheScore}, Rises).SetDelay(Waits);
    Tweens::Fade(rising, 0, Rises).SetDelay(Waits);
    Need<Image>(tier, "Icon")->SetAlpha(1);
    Need<GameObject>(tier, "Icon/Done")->SetActive(true);
    Tweens::Punch(Need<GameObject>(tier, "Shell"), Tweens::Punched::Scale, Vector3(0.4f), 0.4f, 1, 0);
}

// ---------------------------------------------------------------- the rewards
void NetFishRewardPanel::InitRightMenu() {
    m_panel->RightScoreTxt->SetText(std::to_string(round_->score));
    size_t tier = size_t(std::ranges::upper_bound(_rewardTarget, round_->score) - _rewardTarget.begin());
    // The tier is the number of targets reached. A score below the first target would give 0, but
    // it shows the picture of tier 1.
    m_panel->RightMenuIcon->SetSprite(fmt::format("NetFish/tier_{}", std::max(tier, size_t(1))));
    TaskRewardItemCom::Fill(*m_panel->RightRewardTrans, *m_panel->NetFishRewardNode, round_->rewards, cells_);
}

void NetFishRewardPanel::OnClickSkipBtn() {
    // Stopped first, so that no further rows or scores are added while the left side fades out.
    left_.Stop();
    CFramework::SetActiveFaded(*m_panel->LeftMenu, false);
    CFramework::SetActiveFaded(*m_panel->SkipBtn->Object(), false);
    m_panel->RightMenu->SetActive(true);
    right_ = RightReward();
}

Routine NetFishRewardPanel::RightReward() {
    const Vector2 Aside{Canvas::ScreenUnits().x / 2 + 360, 0};  // offset from which the score and the rewards slide in
    GameObject* badge = m_panel->RightMenuIcon->Object();
    // SetFrom() reverses the tween: the text starts at the offset and ends at its present
    // position.
    Tweens::AnchorMove(m_panel->RightScoreTxt->Object(), Aside, 0.2f).SetRelative().SetFrom();
    badge->SetLocalScale(Vector3(0));
    Tweens::Scale(badge, 1, 0.3f).SetEase(Ease::OutBack).SetDelay(0.2f);
    Tweens::AnchorMove(m_panel->RightRewardTrans.Get(), Aside, 0.3f).SetRelative().SetDelay(0.5f).SetFrom();
    // The rewards finish sliding after 0.5 + 0.3 = 0.8 seconds. Paying starts later than that,
    // because PayNext() reads the positions of the cells.
    co_await Seconds(0.9f);
    while (PayNext()) co_await Seconds(0.5f);
    co_await Seconds(0.5f);
    m_panel->NextBtn->Object()->SetActive(true);
    canBack = true;
}

// Pays the next kind of reward, which flies from its cell in the panel.
bool NetFishRewardPanel::PayNext() {
    // The index in round_->rewards is also used for cells_. If the kind isn't found or has no
    // cell, the origin is (0, 0) and the reward is still paid.
    size_t place = size_t(std::ranges::find(round_->rewards, round_->NextKind(), &PropInfo::PropId) - round_->rewards.begin());
    // Keep this as a named variable, so that it lives until round_->PayNext() has returned.
    Pointers::TapOrigin from(place < cells_.size() && cells_[place] ? Vector2(cells_[place]->Position()) : Vector2(0));
    return round_->PayNext();
}

void NetFishRewardPanel::Close() {
    if (auto* bar = Mgr::uiMgr()->Get<NetFishTopPanel>()) bar->ChangeTopPanelMask(false);
    // Both sequences stop before the rest is paid, so that RightReward() doesn't go on paying from
    // a closing panel.
    for (Routine* sequence : {&left_, &right_}) sequence->Stop();
    // Pays what RightReward() hasn't reached, for example after an early close. round_ is null if
    // InitData() hasn't run.
    if (round_) round_->PayRest();
    if (Service<ITutorials>().IsPanelOpen()) EvtDispatcher::Trigger(Events::OnNetFishTutorial);
    UIObject::Close();
}
