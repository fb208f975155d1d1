#include "events/christmas/ChristmasBingoPanel.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/christmas/ChristmasMissionItem.h"
#include "events/christmas/ChristmasModel.h"
#include "events/christmas/ChristmasSystem.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/widgets/SurpButton.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "models/DataStatic.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"
#include "ui/pieces/OpenShop.h"

PANEL(ChristmasBingoPanel)

static ChristmasModel& Event() { return ChristmasModel::Inst(); }

void ChristmasBingoPanel::OpenBingoPanel() { Mgr::uiMgr()->Add<ChristmasBingoPanel>(); }

static void OnClickDetail() {
    std::vector<std::string> rules;
    for (int i = 1; i <= 4; ++i) rules.push_back(Localized(fmt::format("ChristmasDetail_desc{}", i)));
    SailingAdventureToastPanel::OpenPanel(Localized("ChristmasDetail_Tittle"), rules, SailingAdventureToastPanel::Theme::Christmas);
}

void ChristmasBingoPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    Event().CheckIfChangeMap();  // the last game may have ended between the last prize and this
    board_ = Need<ChristmasBingoManager>(m_go(), "Bingo/Board/Cells");
    board_->OnTake = {this, &ChristmasBingoPanel::Take};
    board_->Show(Event().GetBingoModel());
    Need<Button>(m_go(), "Sheet/CloseBtn")->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ChristmasBingoPanel>(); }});
    Need<Button>(m_go(), "Detail")->OnClick().Add({this, &OnClickDetail});
    Need<Button>(m_go(), "Vouchers")->OnClick().Add({this, &ChristmasBingoPanel::OnClickTicket});
    Need<Button>(m_go(), "Tabs/Board")->OnClick().Add({this, [this] { ShowPage(false); }});
    Need<Button>(m_go(), "Tabs/Tasks")->OnClick().Add({this, [this] { ShowPage(true); }});
    auto* play = Need<SurpButton>(m_go(), "Bingo/Play");
    play->SetCanContinuousClick(false);
    play->OnClick().Add({this, &ChristmasBingoPanel::OnClickPlay});
    play->onClickDisModel().Add({this, &ChristmasBingoPanel::OnClickTicket});
    auto* skip = Need<UIToggleCom>(m_go(), "Bingo/Skip");
    skip->SetEnable(Event().Info().skipAnimation, true);
    skip->toggleCallback = {this, [](bool isOn) { Event().Info().skipAnimation = isOn; }};
    Need<UGUIListAdapter>(m_go(), "Mission/Content")->SetItemType<ChristmasMissionItem>();
    for (Events news : {Events::OnCurrencyChange, Events::OnUpdateUI}) Listen(news, {this, &ChristmasBingoPanel::UpdateView});
    Listen(Events::OnChristmasBingoVoucherChange, {this, &ChristmasBingoPanel::UpdateMissionList});  // a task was claimed
    ShowTree(true);
    ShowPage(Event().Info().voucher < 1 && ChristmasSystem::Instance().CanGetMissionReward());
}

void ChristmasBingoPanel::Close() {
    Mgr::uiMgr()->CloseMask(this);
    Ask<IBadges>().InspectChristmas();
    if (std::exchange(AppStatic().ChristmasOpenTreeAnim, false) && !DataStatic::isSceneChange()) EvtDispatcher::Trigger(Events::OnChristmasTreeUpgrade);
    UIObject::Close();
}

GameObject* ChristmasBingoPanel::GetParticle(const std::string& effect) {
    GameObject* particle = Mgr::effectMgr()->CreateEffect(effect, m_go()->Position(), true, 2);
    if (particle) particle->SetParent(m_go(), true);
    return particle;
}

void ChristmasBingoPanel::OnClickTicket() { OpenShop("ChristmasVoucher1", "ChristmasBingoPanelTicket"); }

// ---------------------------------------------------------------- a draw
void ChristmasBingoPanel::OnClickPlay() {
    if (!isDrawing_ && !isTurning_ && lines_ == 0 && Event().Info().voucher > 0) Draw();
}

// The cell turns, and then everything is booked at once. Until then only the counter says that the voucher is spent.
Routine ChristmasBingoPanel::Draw() {
    constexpr float UntilPaid = 0.3f, UntilLit = 1.25f;
    Ref<ChristmasBingoCellModel> cell = Event().GetBingoModel().GetRandomCell();
    if (!cell) co_return;
    double tapped = Clock::Now();
    isDrawing_ = true;
    UpdateView();
    board_->Open(*cell);
    co_await Seconds(UntilPaid);
    isDrawing_ = false;
    if (cell) {
        for (const auto* line : Event().Draw(*cell)) Celebrate(board_->Of(*line), tapped + UntilLit);
        if (cell->IsRewarded()) board_->Burst(*cell);
    }
    UpdateView();
}

// What its prizes have opened is seen first.
Routine ChristmasBingoPanel::Celebrate(ChristmasBingoManager::Squares line, double at) {
    bool isWhole = !Event().Info().skipAnimation;
    if (isWhole) ++lines_;
    else line.erase(line.begin(), line.end() - 1);
    co_await Seconds(float(at - Clock::Now()));
    while (!IsOnTop()) co_await NextFrame();
    co_await board_->LightUp(std::move(line));
    if (isWhole) --lines_;
    UpdateView();
}
bool ChristmasBingoPanel::IsOnTop() const { return Mgr::uiMgr()->GetTopLayer() == this; }

void ChristmasBingoPanel::Take(ChristmasBingoCellModel& prize) {
    if (isTurning_) return;
    Event().Claim(prize);
    board_->Burst(prize);
    UpdateView();
    if (Event().CheckIfChangeMap()) NextBoard();
}

Routine ChristmasBingoPanel::NextBoard() {
    isTurning_ = true;
    UpdateView();
    while (!IsOnTop()) co_await NextFrame();
    ShowTree(true);
    co_await board_->Turn(Event().GetBingoModel());
    isTurning_ = false;
    UpdateView();
    if (!AppStatic().ChristmasOpenTreeAnim) co_return;
    Mgr::uiMgr()->CloseUntilMainPanel();  // to see the tree grow
    EvtDispatcher::Trigger(Events::OnMoveMainNode, {true});
}

// ---------------------------------------------------------------- what is shown
void ChristmasBingoPanel::UpdateView() {
    const ChristmasInfo& info = Event().Info();
    int vouchers = info.voucher - int(isDrawing_);
    Need<Text>(m_go(), "Vouchers/Num")->SetText(fmt::format("x{}", vouchers));
    if (!isDrawing_ && !isTurning_) board_->Show(Event().GetBingoModel());  // a cloud save may have brought another one
    ShowTree(false);
    bool isFree = !isDrawing_ && !isTurning_ && lines_ == 0 && tree_ < 1;
    auto* group = Need<CanvasGroup>(m_go(), "Bingo/Play");
    group->SetBlocksTouches(isFree);
    Need<SurpButton>(group->Object())->SetInteractable(vouchers > 0);
    Tweens::KillAll(group->Object());
    Tweens::Fade(group, isFree && vouchers > 0 ? 1 : 0.5f, 0.15f).SetEase(Ease::Linear);
    Need<GameObject>(m_go(), "Mask")->SetActive(isTurning_);
    Need<GameObject>(m_go(), "Tabs/Tasks/Mark")->SetActive(ChristmasSystem::Instance().CanGetMissionReward());
}

// It stretches when it gets greener.
void ChristmasBingoPanel::ShowTree(bool atOnce) {
    float open = Event().GetBingoModel().OpenShare();
    if (open == std::exchange(tree_, open) && !atOnce) return;
    GameObject* tree = Need<GameObject>(m_go(), "Bingo/Board/Tree");
    auto* green = Need<Image>(tree, "Green");
    Tweens::CompleteAll(green->Object());
    if (atOnce) return green->SetFillAmount(open);
    Tweens::Fill(green, open, 0.2f);
    Tweens::CompleteAll(tree);
    Tweens::Scale(tree, {1, 1.03f, 1}, 0.16f).SetLoops(4, Loop::Yoyo);
}

void ChristmasBingoPanel::ShowPage(bool isTasks) {
    constexpr Vector2 Front(360, 130), Back(320, 120);
    auto show = [this](const char* tab, const char* page, bool isShown) {
        GameObject* button = Need<GameObject>(m_go(), tab);
        Need<GameObject>(m_go(), page)->SetActive(isShown);
        Need<Image>(button)->SetSprite(isShown ? "ChristmasAtlas/tab_on" : "ChristmasAtlas/tab_off");
        Tweens::KillAll(button);
        Tweens::Size(button, isShown ? Front : Back, 0.15f);
        auto* title = Need<Text>(button, "Face/Title");
        title->SetColor(isShown ? Color(1, 1, 1, 1) : Color(0.478f, 0.388f, 0.251f, 1));
        title->SetOutline({0.43f, 0.078f, 0.125f, 1}, isShown ? 3 : 0);
    };
    show("Tabs/Board", "Bingo", !isTasks);
    show("Tabs/Tasks", "Mission", isTasks);
    if (isTasks) UpdateMissionList();
    UpdateView();
}

// What can be claimed stands first, and what was claimed last.
void ChristmasBingoPanel::UpdateMissionList() {
    std::vector<ChristmasMissionModel*> tasks = ChristmasSystem::Instance().ChristmasMissionModels();
    auto place = [](const ChristmasMissionModel* task) { return task->GetMissionState() == MissionState::Ready ? -1 : int(task->GetMissionState()); };
    std::stable_sort(tasks.begin(), tasks.end(), [place](const auto* a, const auto* b) { return place(a) < place(b); });
    Need<UGUIListAdapter>(m_go(), "Mission/Content")->SetData(tasks);
}
