#include "events/christmas/ChristmasBingoPanel.h"

#include "events/christmas/ChristmasBingoManager.h"
#include "events/christmas/ChristmasMissionItem.h"
#include "events/christmas/ChristmasModel.h"
#include "events/christmas/ChristmasSystem.h"
#include "events/christmas/ChristmasTopPanel.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/Panel.h"
#include "framework/ui/StillPicture.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/SurpButton.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "models/DataStatic.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "shop/ShopPanel.h"
#include "tutorial/TutorialModel.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/pieces/OpenShop.h"

class ChristmasBingoPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> TicketBorderBtn{this, "Vouchers"};
    Part<Button> CloseBtn{this, "Sheet/CloseBtn"};
    Part<Button> DetailBtn{this, "Detail"};
    Part<Button> BingoButtonImg{this, "Tabs/Board"};
    Part<Button> MissionButtonImg{this, "Tabs/Tasks"};
    Part<Text> TicketNumTxt{this, "Vouchers/Num"};
    Part<Text> BingoButtonTittleTxt{this, "Tabs/Board/Face/Title"};
    Part<Text> MissionButtonTittleTxt{this, "Tabs/Tasks/Face/Title"};
    Part<GameObject> BingoTransform{this, "Bingo"};
    Part<GameObject> MissionTransform{this, "Mission"};
    Part<GameObject> ChrismasTreeBgTrans{this, "Bingo/Board/Tree"};
    Part<GameObject> maskRoot{this, "Mask"};
    Part<UGUIListAdapter> MissionContent{this, "Mission/Content"};
    Part<::ChristmasBingoManager> ChristmasBingoManager{this, "Bingo/Board/Cells"};
    Part<AnimateImage> ChrismasTree{this, "Bingo/Board/Tree/Green"};
    Part<SurpButton> PlayButtonBtn{this, "Bingo/Play"};
    Part<CanvasGroup> buttonCanvasGroup{this, "Bingo/Play"};
    Part<UIToggleCom> SkipToggleImg{this, "Bingo/Skip"};
};
FIELDS_OF(ChristmasBingoPanelCom, PanelView)
PANEL(ChristmasBingoPanel)

static constexpr float AnimationTime = 0.15f;
static ChristmasModel& Model() { return ChristmasModel::Inst(); }
static int VouchersLeft() { return Model().GetVoucher() - Model().GetBingoModel().HeldVouchers(); }

static void OnClickDetail() {
    std::vector<std::string> rules;
    for (int i = 1; i <= 4; ++i) rules.push_back(Localized(fmt::format("ChristmasDetail_desc{}", i)));
    SailingAdventureToastPanel::OpenPanel(Localized("ChristmasDetail_Tittle"), rules, SailingAdventureToastPanel::Theme::Christmas);
}

// Shows the rules to players who entered the village by its button in the harbour and see the board for the first time: their tutorial index is 1.
ChristmasBingoPanel* ChristmasBingoPanel::OpenBingoPanel() {
    auto* board = Mgr::uiMgr()->Add<ChristmasBingoPanel>();
    if (TutorialModel& tutorials = TutorialModel::Inst(); board && tutorials.OpenChristmasTutorialIndex() == 1) {
        tutorials.SetChristmasTutorialIndex(2);
        OnClickDetail();
    }
    return board;
}

void ChristmasBingoPanel::Init() {
    m_panel = View<ChristmasBingoPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    AppStatic().ChristmasOpenTreeAnim = false;
    ChristmasEvent().ResetBingoAnimations();
    Model().CheckIfChangeMap();
    m_panel->MissionContent->SetItemType<ChristmasMissionItem>();
    m_panel->PlayButtonBtn->SetCanContinuousClick(false);
    OnMapChanged();
    ShowVouchers();
    Model().onMapChanged.Add({this, &ChristmasBingoPanel::OnMapChanged});
    ChristmasEvent().OnBingoCellGetReward.Add({this, &ChristmasBingoPanel::OnGetCellReward});
    ChristmasEvent().OnClaimMission.Add({this, &ChristmasBingoPanel::UpdateView});
    ChristmasEvent().onBingoAnimationPlayStateChanged.Add({this, &ChristmasBingoPanel::ButtonCanvasGroupStateCheck});
    Listen(Events::OnChristmasBingoCellPlayParticle, {this, &ChristmasBingoPanel::OnChristmasBingoCellPlayParticle});
    Listen(Events::OnCurrencyChange, {this, &ChristmasBingoPanel::OnCurrencyChange});
    Listen(Events::OnUpdateUI, {this, &ChristmasBingoPanel::ShowVouchers});
    Listen(Events::OnMoveMainNode, {this, [](const EventArgs&) {
                                        auto* shop = Mgr::uiMgr()->Get<ShopPanel>();
                                        SetCounters(shop && !shop->IsLeaving());
                                    }});
    m_panel->DetailBtn->OnClick().Add({this, &OnClickDetail});
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ChristmasBingoPanel>(); }});
    m_panel->TicketBorderBtn->OnClick().Add({this, &ChristmasBingoPanel::OnClickTicket});
    m_panel->PlayButtonBtn->OnClick().Add({this, &ChristmasBingoPanel::OnClickPlay});
    m_panel->PlayButtonBtn->onClickDisModel().Add({this, &ChristmasBingoPanel::OnClickTicket});
    m_panel->BingoButtonImg->OnClick().Add({this, [this] { TurnTo(false); }});
    m_panel->MissionButtonImg->OnClick().Add({this, [this] { TurnTo(true); }});
    m_panel->SkipToggleImg->SetEnable(ChristmasEvent().SkipAnimation(), true);
    m_panel->SkipToggleImg->toggleCallback = {this, &ChristmasBingoPanel::OnSkipAnimationStateChanged};
    ChristmasEvent().bingoPanelInitialized = true;
    ButtonCanvasGroupStateCheck();
    ChooseTab(Model().GetVoucher() < 1 && ChristmasEvent().CanGetMissionReward());
    SetCounters(false);
}

// Hide the top bar's counters while the board covers them: coins and gems burst out of their cell instead, and vouchers fly to the board's
// own counter. The shop needs the counters.
void ChristmasBingoPanel::SetCounters(bool isShown) {
    auto* bar = Mgr::uiMgr()->Get<ChristmasTopPanel>();
    if (GameObject* counters = bar ? bar->m_go()->Find("Top/Currency") : nullptr) counters->SetActive(isShown);
}

// Ends all animations of the board. Starts the tree's growth if it is due.
void ChristmasBingoPanel::Close() {
    Mgr::uiMgr()->CloseMask(this);
    SetCounters(true);
    ChristmasEvent().ResetBingoAnimations();
    if (std::exchange(AppStatic().ChristmasOpenTreeAnim, false) && !DataStatic::isSceneChange()) EvtDispatcher::Trigger(Events::OnChristmasTreeUpgrade);
    UIObject::Close();
}

GameObject* ChristmasBingoPanel::GetParticle(const std::string& effect) {
    GameObject* particle = Mgr::effectMgr()->CreateEffect(effect, {0, 0, 0}, true, 2);
    if (!particle) return nullptr;
    particle->SetParent(m_go(), false);
    particle->SetLocalScale(Vector3(1));
    particle->SetPosition(m_go()->Position());
    return particle;
}

// ---------------------------------------------------------------- events
// Block taps while the cards turn, if the panel then closes to show the tree. While the panel is being opened, the board appears without animation.
void ChristmasBingoPanel::OnMapChanged() {
    bool turns = ChristmasEvent().bingoPanelInitialized;
    m_panel->maskRoot->SetActive(turns && AppStatic().ChristmasOpenTreeAnim);
    m_panel->ChristmasBingoManager->Initial(Model().GetBingoModel(), turns);
    UpdateView();
    m_panel->ChrismasTree->ForceComplete();
}

void ChristmasBingoPanel::OnClickPlay() {
    IBingoCell* cell = VouchersLeft() > 0 ? m_panel->ChristmasBingoManager->GetRandomCell() : nullptr;
    if (!cell) return;
    Model().GetBingoModel().GetChristmasBingoCellModels().at(size_t(cell->GetIndex()))->ChargeVoucher();
    ChristmasEvent().SetBingoAnimationNotPlaying(false);
    m_panel->ChristmasBingoManager->GetReward(cell);
    ShowVouchers();
}

// Small sprites of the prize fly out of its cell in all directions.
void ChristmasBingoPanel::OnGetCellReward(IBingoCell& cell) {
    constexpr float Lasts = 0.7f, Way = 96;
    auto* view = dynamic_cast<BaseItemAdapter*>(cell.GetBingoCellCom());
    if (GameObject* burst = view ? GetParticle("PrizeBurst") : nullptr) {
        burst->SetPosition(view->gameObject()->Position());
        PlayCoinSound();
        int i = 0, count = burst->ChildCount();
        for (GameObject* piece : burst->Children()) {
            float turn = 2 * Math::Pi * (float(i++) + 0.25f) / float(count);
            Need<Image>(piece)->SetSprite(fmt::format("ChristmasAtlas/ic_{}", EnumName(cell.GetRewardItem().GetPropId())));
            piece->Rect()->SetAnchoredPosition({0, 0});
            piece->SetLocalScale(Vector3(1));
            Tweens::AnchorMove(piece, Way * Vector2(std::cos(turn), std::sin(turn)), Lasts).SetEase(Ease::OutCubic);
            Tweens::Scale(piece, 0, Lasts).SetEase(Ease::InQuad);
        }
    }
    UpdateView();
}

// [position of the cell's image]
void ChristmasBingoPanel::OnChristmasBingoCellPlayParticle(const EventArgs& args) {
    if (GameObject* sparkle = GetParticle("CellSparkle")) sparkle->SetPosition(args.Get<Vector3>(0));
}

// [kind, whether it flies]: count flying vouchers only after they have landed.
void ChristmasBingoPanel::OnCurrencyChange(const EventArgs& args) {
    if (args.Count() && args.Get<ePropId>(0) == ePropId::ChristmasVoucher && !args.GetOr(1, false)) ShowVouchers();
    UpdateView();
}

void ChristmasBingoPanel::OnClickTicket() { OpenShop("ChristmasVoucher1", GetPanelName() + "Ticket"); }
void ChristmasBingoPanel::OnSkipAnimationStateChanged(bool isOn) { ChristmasEvent().SetSkipAnimation(isOn); }

// ---------------------------------------------------------------- display
void ChristmasBingoPanel::ShowVouchers() {
    m_panel->TicketNumTxt->SetText(fmt::format("×{}", VouchersLeft()));
    Need<GameObject>(m_panel->BingoButtonImg->Object(), "Mark")->SetActive(VouchersLeft() > 0);
}

// The tree stretches when its green share changes.
void ChristmasBingoPanel::UpdateView() {
    float fill = Model().GetBingoModel().OpenShare();
    m_panel->ChrismasTree->SetFillAmount(fill);
    if (float before = std::exchange(_lastTreeFill, fill); before != fill && before >= 0) {
        GameObject* tree = m_panel->ChrismasTreeBgTrans.Get();
        Tweens::CompleteAll(tree);
        Tweens::Scale(tree, {1, 1.03f, 1}, 0.16f).SetLoops(4, Loop::Yoyo);
    }
    Need<GameObject>(m_panel->MissionButtonImg->Object(), "Mark")->SetActive(ChristmasEvent().CanGetMissionReward());
    ButtonCanvasGroupStateCheck();
}

void ChristmasBingoPanel::ButtonCanvasGroupStateCheck() {
    bool isFree = _lastTreeFill < 1 && ChristmasEvent().isLineAnimationPlaying < 1 && ChristmasEvent().BingoAnimationNotPlaying() &&
                  !ChristmasEvent().isChangingBingoMap;
    bool hasVoucher = VouchersLeft() > 0;
    auto* group = m_panel->buttonCanvasGroup.Get();
    group->SetBlocksTouches(isFree);
    fading_.Kill();
    fading_ = Tweens::Fade(group, isFree && hasVoucher ? 1 : 0.5f, AnimationTime).SetEase(Ease::Linear);
    m_panel->PlayButtonBtn->SetInteractable(hasVoucher);
}

// ---------------------------------------------------------------- pages
void ChristmasBingoPanel::ChooseTab(bool isMission) {
    OnBingoStateChanged(!isMission);
    OnMissionStateChanged(isMission);
}

// Fades one page into the other.
void ChristmasBingoPanel::TurnTo(bool isMission) {
    CFramework::SetActiveFaded(*m_panel->BingoTransform, !isMission);
    CFramework::SetActiveFaded(*m_panel->MissionTransform, isMission);
    ChooseTab(isMission);
}

static void ShowTab(Button& tab, Text& title, GameObject& page, bool isOn) {
    constexpr Vector2 ToggleSize[] = {{360, 130}, {320, 120}};
    page.SetActive(isOn);
    Need<Image>(tab.Object())->SetSprite(isOn ? "ChristmasAtlas/tab_on" : "ChristmasAtlas/tab_off");
    for (GameObject* part : {tab.Object(), title.Object()}) Tweens::KillAll(part);
    Tweens::Size(tab.Object(), ToggleSize[isOn ? 0 : 1], AnimationTime);
    Tweens::ColorTo(&title, isOn ? Color(1, 1, 1, 1) : Color(0.478f, 0.388f, 0.251f, 1), AnimationTime);
    title.SetOutline({0.43f, 0.078f, 0.125f, 1}, isOn ? 3 : 0);
}
void ChristmasBingoPanel::OnBingoStateChanged(bool isOn) { ShowTab(*m_panel->BingoButtonImg, *m_panel->BingoButtonTittleTxt, *m_panel->BingoTransform, isOn); }
void ChristmasBingoPanel::OnMissionStateChanged(bool isOn) {
    ShowTab(*m_panel->MissionButtonImg, *m_panel->MissionButtonTittleTxt, *m_panel->MissionTransform, isOn);
    if (isOn) UpdateMissionList();
}

void ChristmasBingoPanel::UpdateMissionList() {
    std::vector<ChristmasMissionModel*> missions = ChristmasEvent().ChristmasMissionModels();
    std::stable_sort(missions.begin(), missions.end(), MissionSort);
    m_panel->MissionContent->SetData(missions);
}
// Claimable missions come first, claimed ones last.
bool ChristmasBingoPanel::MissionSort(const ChristmasMissionModel* a, const ChristmasMissionModel* b) {
    return IMissionItem::SortOrder(a->GetMissionState()) < IMissionItem::SortOrder(b->GetMissionState());
}
