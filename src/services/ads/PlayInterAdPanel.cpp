#include "services/ads/PlayInterAdPanel.h"

#include "core/StringUtils.h"
#include "core/SupportBehavior.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/IShop.h"
#include "services/ads/GameADManager.h"
#include "ui/pieces/NoAdOffer.h"

class PlayInterAdPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> MaskBtn{this, "MaskBtn"};
    Part<Button> InterAdNextBtn{this, "Root/Bg"};
    Part<Button> GetNoAdBtn{this, "Root/NoAdRoot/GetBtn"};
    Part<Text> PlayOnDesTxt{this, "Root/Bg/PlayOn/DesTxt"};
    Part<Text> PlayOffDesTxt{this, "Root/Bg/PlayOff/DesTxt"};
    Part<Text> RewardTxt{this, "Root/Bg/PlayOff/Reward/RewardTxt"};
    Part<Text> TimeTxt{this, "Root/Bg/Foot/TimeIcon/TimeTxt"};
    Part<GameObject> PlayOnGo{this, "Root/Bg/PlayOn"};
    Part<GameObject> PlayOffGo{this, "Root/Bg/PlayOff"};
    Part<GameObject> NoAdRoot{this, "Root/NoAdRoot"};
};
FIELDS_OF(PlayInterAdPanelCom, PanelView)
PANEL(PlayInterAdPanel)
PANEL_SAMPLE(PlayInterAdPanel)

int PlayInterAdPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::PlayInterAdPanel); }
BigInteger PlayInterAdPanel::RewardFor(const BigInteger& incomePerMin) { return std::max(BigInteger(200), incomePerMin / BigInteger(2)); }
void PlayInterAdPanel::ShowSample() { Mgr::uiMgr()->Add<PlayInterAdPanel>(); }

void PlayInterAdPanel::Init() {
    m_panel = View<PlayInterAdPanelCom>();
    canBack = false;
    Mgr::uiMgr()->AddMask(this);
    oneSecTimer = Clock::Now();
    _reward = RewardFor(DataStatic::player()->GetAllMachineIncomePerMin());
    m_panel->PlayOnGo->SetActive(true);
    m_panel->PlayOffGo->SetActive(false);
    auto oneOfFive = [] { return std::to_string(Random::Shared().Range(1, 6)); };
    m_panel->PlayOnDesTxt->SetText(Localized("PlayInterAdPanel_OnTxt" + oneOfFive()));
    m_panel->PlayOffDesTxt->SetText(Localized("PlayInterAdPanel_OffTxt" + oneOfFive()));
    m_panel->RewardTxt->SetText(StringUtils::GetNumStr(_reward));
    m_panel->NoAdRoot->SetActive(NoAdOffer::IsOnSale());
    ShowTime();
    m_panel->MaskBtn->OnClick().Add({this, &PlayInterAdPanel::Continue});
    m_panel->InterAdNextBtn->OnClick().Add({this, &PlayInterAdPanel::Continue});
    m_panel->GetNoAdBtn->OnClick().Add({this, &PlayInterAdPanel::AskForNoAd});
    Listen(Events::OnShowInterAd, {this, &PlayInterAdPanel::OnInterstitialClosed});
    Listen(Events::OnHasNoADChange, {this, &PlayInterAdPanel::OnNoAdBought});
    SupportBehavior::AddUpdateAction({this, &PlayInterAdPanel::OnUpdate});
}

void PlayInterAdPanel::ShowTime() { m_panel->TimeTxt->SetText(std::to_string(interAdTimer)); }

void PlayInterAdPanel::OnUpdate() {
    // Stop the countdown while the panel for offline income is open.
    if (Service<IPanels>().IsOfflinePanelOpen()) oneSecTimer = Clock::Now();
    if (!canClickMask || Clock::Now() - oneSecTimer <= oneSecTimeSchedule) return;
    oneSecTimer = Clock::Now();
    --interAdTimer;
    ShowTime();
    if (interAdTimer <= 0) Continue();
}

// Called by a tap and at the end of the countdown.
void PlayInterAdPanel::Continue() {
    if (!canClickMask) return;
    if (isPlayInterAd) {
        if (!isReceiveReward) ClaimAndClose();
        return;
    }
    isPlayInterAd = true;
    canClickMask = false;
    if (GameADManager* ads = Mgr::adMgr()) ads->OnPlayInterstitial();
}

void PlayInterAdPanel::CallOff() {
    if (!isPlayInterAd) Mgr::uiMgr()->Close<PlayInterAdPanel>();
}

void PlayInterAdPanel::OnInterstitialClosed() {
    interAdTimer = Countdown;
    oneSecTimer = Clock::Now();
    canClickMask = true;
    m_panel->PlayOnGo->SetActive(false);
    m_panel->PlayOffGo->SetActive(true);
    ShowTime();
}

void PlayInterAdPanel::ClaimAndClose() {
    isReceiveReward = true;
    PlayerModel& player = *DataStatic::player();
    player.SetMoney(player.GetMoney() + _reward, true);
    Mgr::uiMgr()->Close<PlayInterAdPanel>();
}

// ---------------------------------------------------------------- the offer to switch ads off
void PlayInterAdPanel::AskForNoAd() {
    CFramework::UIObject* offer = Mgr::uiMgr()->Add(*CFramework::FindPanel("VipNoAdPanel"), true);
    if (!offer) return;
    int layer = GetCurrentSortLayer() + 3;
    offer->SetCurrentSortLayer(layer);
    Mgr::uiMgr()->ChangeMaskSortLayer(layer);
    offer->onDestroy = {this, &PlayInterAdPanel::OnNoAdClosed};
    canClickMask = false;
}

void PlayInterAdPanel::OnNoAdClosed() {
    if (!Service<IShop>().HasNoad()) canClickMask = true;
}

void PlayInterAdPanel::OnNoAdBought() {
    if (!Service<IShop>().HasNoad()) return;
    canClickMask = false;
    m_panel->NoAdRoot->SetActive(false);
    if (isPlayInterAd && !isReceiveReward) return ClaimAndClose();
    Mgr::uiMgr()->Close<PlayInterAdPanel>();
}

void PlayInterAdPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &PlayInterAdPanel::OnUpdate});
    if (GameADManager* ads = Mgr::adMgr()) ads->RefreshInterCdTime();
    Mgr::uiMgr()->CloseMask(this);
    if (Service<IShop>().HasNoad() && Mgr::uiMgr()->IsMainPanelUncovered()) EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
    UIObject::Close();
}
