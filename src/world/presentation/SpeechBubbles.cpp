#include "world/presentation/SpeechBubbles.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/components/VibationUtils.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Fingers.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ITowns.h"
#include "ui/pieces/ADBtnCom.h"
#include "ui/pieces/EVipType.h"
#include "world/presentation/BeltBubble.h"
#include "world/presentation/BubbleRequests.h"

FIELDS_OF(ResidentTopBubble, BubbleCom)
FIELDS_OF(DialogBubble, BubbleCom)
FIELDS_OF(WorkerTopBubble, BubbleCom)
FIELDS_OF(FishTopBubble, BubbleCom)
FIELDS_OF(HandBubble, Component, most_)
FIELDS_OF(TownCoinBubble, BubbleCom)
FIELDS_OF(LegoTokenDetailBubble, BubbleCom)
FIELDS_OF(MachineArrowBubble, BubbleCom)
FIELDS_OF(UpGradePluginCom, BubbleCom)

// ---------------------------------------------------------------- customers and ships
void ResidentTopBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    auto* wish = dynamic_cast<const ResidentBubbleInfo*>(&info);
    if (!wish) return;
    bool isQueue = wish->bubbleType < 0, isCounted = wish->fishCount > 0;
    if (!isQueue) {
        bool isChristmas = AppStatic().GameType == GameType::Christmas;
        int kind = isChristmas ? int(ToSpecialType(SeafoodType(wish->bubbleType))) : wish->bubbleType;
        const char* icons = isChristmas ? "ChristmasSeafoodIcon" : "SeafoodIcon";
        auto level = [&] {
            PlayerModel& player = *DataStatic::player();
            return isChristmas ? std::max(player.GetSpecialMachineMaxLevel(kind), 1) : player.GetMachineMaxClickLevel(eMachineType(kind + 1));
        };
        fishIcon_->SetSprite(isCounted ? fmt::format("{}/seafood_0{}", icons, kind + 1) : fmt::format("{}/seafood_box_{}_{}", icons, kind, level()));
    }
    fishIcon_->Object()->SetActive(!isQueue);
    queueIcon_->SetActive(isQueue);
    falseIcon_->SetActive(wish->falseIcon);
    num_->Object()->SetActive(isCounted);
    num_->SetText(fmt::format("×{}", wish->fishCount));
}

void ResidentTopBubble::Update() {
    timer_.Step(Clock::Delta());
    if (timer_.IsFinish()) Object()->Destroy();
}

// ---------------------------------------------------------------- taps
void FishTopBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    auto* fish = dynamic_cast<const FishTopBubbleInfo*>(&info);
    if (fish) most_ = DataStatic::player()->GetFishClickTimes(fish->sType, fish->pType);
}

void FishTopBubble::Click() {
    clicks_ += DataStatic::player()->GetClickSubNumByManager();
    text_->SetText(std::to_string(std::max(most_ - clicks_, 0)));
    VibationUtils::VibrateHeavy();
    if (clicks_ >= most_) EvtDispatcher::Trigger(Events::OnDestroyFishBubble, {BubbleId(), true});
}

void HandBubble::Awake() {
    GameObject* hand = Need<GameObject>(Object(), "hand");
    for (int i = 0; i < most_; ++i) hands_.emplace_back(hand->Clone(Object()));
}

void HandBubble::ShowFinger(Vector3 pos) {
    const WorldCamera* camera = WorldCamera::Active();
    if (!camera || hands_.empty()) return;
    GameObject* hand = hands_[size_t(next_)].Get();
    next_ = (next_ + 1) % int(hands_.size());
    Image* picture = Need<Image>(hand, "HandImg");
    Tweens::KillAll(hand, true);
    hand->SetActive(true);
    hand->SetLocalScale(Vector3(1));
    hand->SetPosition({camera->WorldToUi(pos), 0});
    hand->SetLocalAngles({0, 0, Random::Shared().Range(0.0f, 90.0f)});
    hand->SetLastSibling();
    picture->SetAlpha(1);
    Tweens::Fade(picture, 0, 0.5f).SetDelay(0.5f);
    Tweens::Scale(hand, 0.8f, 0.15f).SetLoops(2, Loop::Yoyo);
}

// ---------------------------------------------------------------- workers
void DialogBubble::Awake() {
    PanelView::Awake();
    Need<Button>(Object())->OnClick().Add({this, [this] {
                                               Callback<void()> lead = onTap_;
                                               lead();
                                           }});
    EvtDispatcher::AddListener(Events::OnDestroyBubble, {this, &DialogBubble::OnDestroyBubble});
}

void DialogBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    auto* said = dynamic_cast<const DialogBubbleInfo*>(&info);
    if (!said) return;
    jumpIcon_->SetSprite(said->Icon);
    jumpIcon_->Object()->SetActive(bool(said->onTap));
    onTap_ = said->onTap;
    isFirst_ = said->IsFirst;
    timer_ = TimeCounter(said->Time, 0);
}

void DialogBubble::Update() {
    if (isFirst_) return;
    timer_.Step(Clock::Delta());
    if (timer_.IsFinish()) Leave();
}

// [bubble id]
void DialogBubble::OnDestroyBubble(const EventArgs& args) {
    if (args.Get<int>(0) == BubbleId() && Object()->ActiveInHierarchy()) Leave();
}

// Closes the bubble. One that is still opening closes as soon as it is open.
void DialogBubble::Leave() {
    isFirst_ = false;
    timer_ = {};
    ShrinkAway(0.6f, {this, [this] { Object()->SetActive(false); }});
}

// ---------------------------------------------------------------- treasure
void WorkerTopBubble::Awake() {
    PanelView::Awake();
    button_ = Need<Button>(Object());
    ADBtnCom* video = Need<ADBtnCom>(Object());
    video->OnClickCB = {this, &WorkerTopBubble::OnReward};
    EvtDispatcher::AddListener(Events::OnMachineUpgrade, {this, [this] { ShowReward(true); }});
    for (Events news : {Events::UpdateBuffInfo, Events::OnManagerLvChange}) EvtDispatcher::AddListener(news, {this, [this] { ShowReward(); }});
}

void WorkerTopBubble::Init(const BubbleInfo& info) {
    BubbleCom::Init(info);
    if (auto* offer = dynamic_cast<const WorkerTopBubbleInfo*>(&info)) type_ = offer->type;
    ShowReward();
}

static constexpr int TreasureStars = 20;

// An amount of coins is green. After an upgrade that increases it, it is amber like the other rewards.
void WorkerTopBubble::ShowReward(bool isMore) {
    using enum EWorkerTopBubbleType;
    money_ = NumberUtils::MultiFloat(DataStatic::player()->GetAllMachineIncomePerMin(), 2.3f) + 200;
    icon_->SetSprite(type_ == Star ? "coin_star" : type_ == Money ? "coin" : "rocket");
    std::string amount = type_ == Star ? std::to_string(TreasureStars) : type_ == Money ? StringUtils::GetNumStr(money_)
                                                                                        : "×2";
    num_->SetText(type_ == Money && !isMore ? InColor("gain", amount) : fmt::format("<color=#A86400>{}</color>", amount));
}

// The tap may be meant for a belt's button behind the bubble. OnReward() checks this, but while no video is loaded, the bubble's button is
// disabled and doesn't call it.
void WorkerTopBubble::OnPointerClick(PointerEvent&) {
    if (!button_->Interactable()) BeltBubble::PassTapToBelt();
}

void WorkerTopBubble::OnReward() {
    if (BeltBubble::PassTapToBelt()) return;
    auto pay = [type = type_, money = money_] {
        PlayerModel& player = *DataStatic::player();
        if (type == EWorkerTopBubbleType::Star) player.SetStar(player.GetStar() + TreasureStars, true, "Others");
        else if (type == EWorkerTopBubbleType::Money) player.SetMoney(player.GetMoney() + money, true);
        else EvtDispatcher::Trigger(Events::OnAddCatchedBuff, {type, 90.0f});
        EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Chest});
    };
    WatchVideo("treasure", {NoOwner, pay});
}

void WorkerTopBubble::Active(bool state) {
    Object()->SetActive(state);
    if (!state) return;
    ShowReward();                // the income may have changed while the bubble was hidden
    Object()->SetLastSibling();  // in front of the bubbles that are already there
    Open(0.7f);
}

// ---------------------------------------------------------------- the theme park's board
void LegoTokenDetailBubble::Awake() {
    PanelView::Awake();
    // [bubble id]
    EvtDispatcher::AddListener(Events::OnDestroyBubble, {this, [this](const EventArgs& args) {
                                                             if (args.Get<int>(0) == BubbleId()) Object()->SetActive(false);
                                                         }});
}

void LegoTokenDetailBubble::Init(const BubbleInfo& info) {
    constexpr std::array<int, 15> TextOf{0, 1, 1, 1, 2, 2, 3, 3, 3, 4, 5, 6, 7, 8, 9};  // number of the text for each kind of square
    constexpr float Size = 0.7f;
    BubbleInfo place;
    place.Id = info.Id;
    place.target = info.target;
    place.offset = {0, 4, 0};
    place.Scale = Size;
    place.ChangeScale = false;
    SkipOpening();
    BubbleCom::Init(place);
    Object()->SetLocalScale(Vector3(Size));
    bool isField = info.SId > 0 && info.SId < int(TextOf.size());
    content_->SetText(isField ? Localized(fmt::format("LegoLandMonopolyTokenDes_{}", TextOf[size_t(info.SId)])) : FillText(Localized("LegoLandMonopolyTokenDes_Gem"), std::abs(info.SId)));
    timer_.Reset();
    shownIn_ = Clock::Frame();
    auto* group = Object()->Get<CanvasGroup>();
    Tweens::KillAll(Object());
    group->SetAlpha(0);
    Tweens::Fade(group, 1, 0.3f);
}

// Keeps the text's box inside the screen, and the pointer above the board's square.
void LegoTokenDetailBubble::LateUpdate() {
    constexpr float Margin = 12;
    BubbleCom::LateUpdate();
    float half = Canvas::ScreenUnits().x * 0.5f - Margin - box_->Rect()->Size().x * Object()->LocalScale().x * 0.5f, x = Object()->Position().x;
    Vector3 box = box_->Position();
    box.x = std::clamp(x, -half * Canvas::WorldPerUnit(), half * Canvas::WorldPerUnit());
    box_->SetPosition(box);
    pointer_->SetPosition({x, pointer_->Position().y, pointer_->Position().z});
}

void LegoTokenDetailBubble::Update() {
    timer_.Step(Clock::Delta());
    if (Pointers::HasTouchSince(shownIn_) || timer_.IsFinish()) Object()->SetActive(false);
}

// ---------------------------------------------------------------- buildings of the town
void TownCoinBubble::Awake() {
    PanelView::Awake();
    Need<Button>(Object())->OnClick().Add({this, &TownCoinBubble::Take});
    for (Events news : {Events::UpdateTownRevenueBuffInfo, Events::OnManagerLvChange}) EvtDispatcher::AddListener(news, {this, &TownCoinBubble::Refresh});
}

void TownCoinBubble::Init(const BubbleInfo& info) {
    building_ = info.SId;
    BubbleCom::Init(info);
    Refresh();
}

void TownCoinBubble::Refresh() {
    BigInteger income = Service<ITowns>().BuildingIncome(building_, false);
    num_->SetText(StringUtils::GetNumStr(income));
    Object()->SetActive(income >= 1);
    Object()->SetLastSibling();  // in front of the building's income ring
}

void TownCoinBubble::Take() {
    if (GameObject* puffs = Mgr::effectMgr()->CreateEffect("SmokeExplosionWhiteUI", num_->Object()->Position(), true, 2)) {
        puffs->SetParent(Object()->Parent());
        puffs->SetLocalScale(Vector3(1));
    }
    PlayerModel& player = *DataStatic::player();
    player.SetTownMoney(player.GetTownMoney() + Service<ITowns>().BuildingIncome(building_, true), true);
    endAction();
    Refresh();
}

// ---------------------------------------------------------------- the next upgrade
void MachineArrowBubble::Init(const BubbleInfo& info) {
    bool isShown = info.Id != -1 && info.target;
    if (isShown && Object()->ActiveSelf() && machine_ == info.target) return;
    machine_ = info.target;
    Object()->SetActive(false);
    if (isShown) BubbleCom::Init(info);
}

// ---------------------------------------------------------------- jumps in income
void UpGradePluginCom::Awake() {
    PanelView::Awake();
    // [bubble id]
    auto leave = [this](const EventArgs& args) {
        if (args.Get<int>(0) == BubbleId()) Object()->Destroy();
    };
    EvtDispatcher::AddListener(Events::OnDestroyBubble, {this, leave});
}

void UpGradePluginCom::Show(const BubbleInfo& info, float value) {
    BubbleCom::Init(info);
    Need<Text>(Object(), "Lift/Text")->SetText(fmt::format("×{:.7g}%", value * 100));
    Rise();
}

Routine UpGradePluginCom::Rise() {
    GameObject* lift = Need<GameObject>(Object(), "Lift");
    co_await Seconds(0.5f);
    Tweens::LocalMove(lift, lift->LocalPosition() + Vector3(0, 110, 0), 1).SetEase(Ease::Linear);
    co_await Seconds(0.5f);
    Tweens::Fade(lift->GetOrAdd<CanvasGroup>(), 0, 0.5f);
    co_await Seconds(0.5f);
    Object()->Destroy();
}
