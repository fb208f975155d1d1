#include "ui/hud/WorldTopBar.h"

#include "core/EvtDispatcher.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/StillPicture.h"
#include "ui/hud/BubbleHost.h"
#include "ui/hud/PurseCom.h"
#include "ui/hud/WorldHud.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/Wallet.h"

WorldTopBar::WorldTopBar() = default;
WorldTopBar::~WorldTopBar() = default;

void WorldTopBar::Init() {
    canBack = false;
    bubbles_ = std::make_unique<BubbleHost>(*m_go());
    Listen(Events::OnUpdateUI, {this, &WorldTopBar::UpdateView});
    Listen(Events::OnMainMoneyChange, {this, &WorldTopBar::UpdateMoney});
    Listen(Events::OnCurrencyChange, {this, &WorldTopBar::UpdateCurrency});
    Listen(Events::OnMoveMainNode, {this, &WorldTopBar::OnMoveMainNode});
    Listen(Events::OnForceMoveMainNode, {this, &WorldTopBar::OnForceMoveMainNode});
    // [whether the top bar is locked]
    Listen(Events::OnCantTouchTopPanel, {this, [this](const EventArgs& args) { Need<GameObject>(m_go(), "Top/Mask")->SetActive(args.Get<bool>(0)); }});
    Listen(Events::OnGetManagerCards, {this, &WorldTopBar::CreateListManagerEffect});
}

void WorldTopBar::ChangeTopPanelShow(bool isShown) { CFramework::SetActiveFaded(*m_go(), isShown); }

// ---------------------------------------------------------------- counters
void WorldTopBar::UpdateView() {
    for (PurseCom* purse : m_go()->GetAllInChildren<PurseCom>()) purse->Show();
}

void WorldTopBar::UpdateMoney() {
    for (PurseCom* purse : m_go()->GetAllInChildren<PurseCom>())
        if (purse->GetWallet().isEarned) purse->Show();
}

// [kind, whether the reward flies, amount before]. If there is no active counter for this kind, the reward flies to the bar's first one.
void WorldTopBar::UpdateCurrency(const EventArgs& args) {
    if (!m_go()->ActiveInHierarchy()) return;
    bool flies = args.GetOr(1, false);
    ePropId kind = args.Get<ePropId>(0);
    FlightTarget* counter = flies ? FlightTarget::Of(kind) : nullptr;
    if (flies && !counter) counter = m_go()->GetInChildren<FlightTarget>();
    if (!counter) return EvtDispatcher::Trigger(Events::OnUpdateUI);
    Winnings gain = args.Has(2) ? Winnings(kind, Wallet::Of(kind).Amount() - args.Get<BigInteger>(2)) : Winnings();
    counter->Fly({0, 0, 0}, 15, {this, [] { EvtDispatcher::Trigger(Events::OnUpdateUI); }}, {}, std::move(gain));
}

void WorldTopBar::FlyToMenu(ePropId target, std::vector<std::string> pictures) {
    FlightTarget* place = m_go()->ActiveInHierarchy() ? FlightTarget::Of(target) : nullptr;
    if (place) place->Fly({0, 0, 0}, 20, {}, std::move(pictures));
}

void WorldTopBar::CreateListManagerEffect() { FlyToMenu(ePropId::AddManager, {"ManagerTC/ic_card_blue", "ManagerTC/ic_card_purple"}); }

// ---------------------------------------------------------------- while other panels are open
// [whether a panel closes; otherwise, one opens]
void WorldTopBar::OnMoveMainNode(const EventArgs& args) {
    if (!args.Get<bool>(0)) OnCover(true);
    else if (WorldHud::IsLastPanelClosing()) OnForceMoveMainNode();
}

void WorldTopBar::OnForceMoveMainNode() {
    OnCover(false);
    auto* counters = Need<CanvasGroup>(m_go(), "Top/Currency");
    if (counters->BlocksTouches()) return;
    Tweens::KillAll(counters->Object());
    counters->SetBlocksTouches(true);
    Tweens::Fade(counters, 1, 0.5f).SetEase(Ease::Linear);
}

// The pass strip waits until a closing panel is gone, because the panel's title is in the same place.
void WorldTopBar::OnCover(bool isCovered) {
    uncovering_.Stop();
    if (isCovered) ShowStrip(false);
    else uncovering_ = Uncover();
}
Routine WorldTopBar::Uncover() {
    co_await Until([] {
        const CFramework::UIObject* top = Mgr::uiMgr()->GetTopLayer();
        return !top || !top->IsLeaving();
    });
    ShowStrip(true);
}

// The pass strip and the second row of counters have the same place, so only one of them is shown.
void WorldTopBar::ShowStrip(bool isShown) {
    GameObject* strip = m_go()->Find("Top/Currency/BattlePass");
    if (!strip) return;
    CFramework::SetActiveFaded(*strip, isShown);
    if (GameObject* row = m_go()->Find("Top/Currency/Other_1")) CFramework::SetActiveFaded(*row, !isShown);
}
