#include "events/netfish/NetFishMainPanel.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "engine/scene/Scene.h"
#include "events/netfish/NetFishManagerCom.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishRewardPanel.h"
#include "events/netfish/NetFishUpgradePanel.h"
#include "framework/ui/Panel.h"
#include "framework/ui/StillPicture.h"
#include "framework/ui/widgets/SurpButton.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/INetFish.h"
#include "shop/WorldOffers.h"
#include "shop/packs/ChapterGiftPanel.h"
#include "shop/packs/GiftPacks.h"
#include "tutorial/TutorialModel.h"
#include "ui/hud/BubbleHost.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/VipNodeCom.h"

class NetFishMainPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> RightMenuRect{this, "Center/RightMenu"};
    Part<GameObject> LeftMenuGo{this, "Bottom/LeftMenu"};
    Part<GameObject> BottomButtonGo{this, "Bottom/MainMenu/BottomButton"};
    Part<GameObject> GameButtonGo{this, "Bottom/MainMenu/GameButton"};
    Part<GameObject> UpgradeBtnHand{this, "Bottom/MainMenu/BottomButton/Upgrade/Hand"};
    Part<GameObject> FreeTimeGo{this, "Bottom/MainMenu/BottomTip/FreeTime"};
    Part<GameObject> NextRewardBtnGo{this, "Bottom/MainMenu/BottomButton/Start/StartBtn/nextReward"};
    Part<Button> HomeBtn{this, "Center/RightMenu/Setting/Home"};
    Part<Button> UpgradeBtn{this, "Bottom/MainMenu/BottomButton/Upgrade"};
    Part<Button> ShopBtn{this, "Bottom/MainMenu/BottomButton/Shop"};
    Part<Button> WelcomePackButton{this, "Bottom/LeftMenu/WelcomePackNode"};
    Part<SurpButton> StartBtn{this, "Bottom/MainMenu/BottomButton/Start/StartBtn"};
    Part<SurpButton> PullBtn{this, "Bottom/MainMenu/GameButton/Start/PullBtn"};
    Part<Image> StartRedBtn{this, "Bottom/MainMenu/BottomButton/Start/StartBtn/red"};
    Part<Text> StartBtnText{this, "Bottom/MainMenu/BottomButton/Start/StartBtn/red/cosumeTxt"};
    Part<Text> FreeTimeText{this, "Bottom/MainMenu/BottomTip/FreeTime/Row/ScoreTxt"};
    Part<Text> NextRewardBtnTxt{this, "Bottom/MainMenu/BottomButton/Start/StartBtn/nextReward/rewardTxt"};
    Part<VipNodeCom> PearlVIP{this, "Center/RightMenu/Activity/Pearl"};
    // While the player has tickets, their number has the colour `ticketInk`. Without tickets, the number's background has the colour `emptyPlate`.
    Color ticketInk, emptyPlate;
};
FIELDS_OF(NetFishMainPanelCom, PanelView, ticketInk, emptyPlate)
PANEL(NetFishMainPanel)
PANEL_SAMPLE(NetFishMainPanel)

NetFishMainPanel::NetFishMainPanel() = default;
NetFishMainPanel::~NetFishMainPanel() = default;

static constexpr float VipActiveTime = 120, VipPauseTime = 120;

static TutorialModel& Tutorials() { return TutorialModel::Inst(); }
static bool KnowsFishing() { return Tutorials().HasFinishNetFishTutorial(); }

void NetFishMainPanel::Init() {
    WorldHud::Init();
    m_panel = View<NetFishMainPanelCom>();
    m_bubbles = std::make_unique<BubbleHost>(*m_go());
    m_panel->PearlVIP->Init(EVipType::NetFishPearl);
    m_panel->PearlVIP->OnGone = {this, &NetFishMainPanel::ResetVipTime};
    Bind();
    OnTutorialFinish();
    RefreshNextFreeTime();
    RefreshTicket();
    Service<IBadges>().InspectAll();
}

void NetFishMainPanel::Bind() {
    m_panel->HomeBtn->OnClick().Add({this, [] { Player().ChangeChapter(GameType::Normal, -1); }});
    m_panel->UpgradeBtn->OnClick().Add({this, &NetFishMainPanel::OnClickUpgradeBtn});
    m_panel->ShopBtn->OnClick().Add({this, [] { OpenShop("", "NetFishMainPanel"); }});
    m_panel->StartBtn->OnClick().Add({this, &NetFishMainPanel::OnClickStartBtn});
    m_panel->StartBtn->onClickDisModel().Add({this, [] { OpenShop("NetTicket1", "NetFishMainPanelDice"); }});
    m_panel->PullBtn->OnClick().Add({this, [] { EvtDispatcher::Trigger(Events::OnNetFishClickPull); }});
    m_panel->WelcomePackButton->OnClick().Add({this, [] { ChapterGiftPanel::AddPanel(GameType::NetFish, 1); }});
    // [kind, whether the reward flies, amount before]
    Listen(Events::OnCurrencyChange, {this, [this](const EventArgs& args) {
                                          if (args.Has(0) && args.Get<ePropId>(0) == ePropId::NetFishTicket) RefreshTicket();
                                      }});
    Listen(Events::ChangeLanguage, {this, &NetFishMainPanel::RefreshTicket});
    Listen(Events::OnNetFishClickPlay, {this, [this] { ShowRound(true); }});
    Listen(Events::OnNetFishGameFinish, {this, &NetFishMainPanel::LateFinish});
    Listen(Events::OnTutorialFinish, {this, &NetFishMainPanel::OnTutorialFinish});
    Listen(Events::OnBuyChapterBag, {this, &NetFishMainPanel::InitWelcomePack});
}

void NetFishMainPanel::ShowSample() {
    auto* panel = Mgr::uiMgr()->Add<NetFishMainPanel>();
    panel->m_panel->WelcomePackButton->Object()->SetActive(true);
    panel->m_panel->PearlVIP->Active(VipActiveTime);
}

void NetFishMainPanel::OnTutorialFinish() {
    RefreshTutorialHand();
    InitWelcomePack();
}

void NetFishMainPanel::InitWelcomePack() {
    GiftPack::Of(GameType::NetFish, 1).ShowOn(*m_panel->WelcomePackButton->Object(), KnowsFishing() && !Service<ITutorials>().IsPanelOpen());
}

// A hand points at the button for upgrades until the player has opened the upgrades once, with this button or the crab.
void NetFishMainPanel::RefreshTutorialHand() {
    m_panel->UpgradeBtnHand->SetActive(!Service<ITutorials>().IsPanelOpen() && Tutorials().OpenNetFishTutorialIndex() == 0);
}

void NetFishMainPanel::OnClickUpgradeBtn() {
    if (Tutorials().OpenNetFishTutorialIndex() == 0) Tutorials().SetNetFishTutorialIndex(1);
    RefreshTutorialHand();
    Mgr::uiMgr()->Add<NetFishUpgradePanel>();
}

// ---------------------------------------------------------------- every second
void NetFishMainPanel::OnSecond() {
    VipLogic();
    RefreshNextFreeTime();
}

void NetFishMainPanel::ResetVipTime() { m_vipCd = VipPauseTime; }
void NetFishMainPanel::VipLogic() {
    if (Service<INetFishUpgrades>().IsFullyUpgraded()) {  // the player has no more use for pearls
        m_panel->PearlVIP->ChangeMainPanel(false);
        return InitWelcomePack();
    }
    if (!KnowsFishing() || m_panel->PearlVIP->IsShown()) return;
    if (--m_vipCd <= 0) m_panel->PearlVIP->Active(VipActiveTime);
}

// Add the day's free tickets to the player's tickets. WorldOffers counts how many of these free tickets are left.
void NetFishMainPanel::RefreshNextFreeTime() {
    if (!WorldOffers::HasAddNetFishFreeTicket()) {
        WorldOffers::SetAddNetFishFreeTicket(true);
        Player().SetNetFishTicket(Player().GetNetFishTicket() + WorldOffers::NetFishFreeTicketCount(), true);
    }
    bool isAnyFree = WorldOffers::NetFishFreeTicketCount() > 0;
    m_panel->NextRewardBtnGo->SetActive(isAnyFree);
    CFramework::SetActiveFaded(*m_panel->FreeTimeGo, !isAnyFree && m_panel->BottomButtonGo->ActiveSelf());
    m_panel->FreeTimeText->SetText(TimeUtils::GetTimeStrExact(TimeUtils::SecondsToMidnight()));
}

void NetFishMainPanel::RefreshTicket() {
    OnTicketChanged(Player().GetNetFishTicket());
    m_panel->NextRewardBtnTxt->SetText(fmt::format("{} ×{}", Localized("ShopPanel_FREE"), WorldOffers::NetFishFreeTicketCount()));
}

void NetFishMainPanel::OnTicketChanged(int value) {
    bool canStart = value > 0;
    m_panel->StartBtnText->SetText("×" + StringUtils::GetNumStr(value));
    const Color white(1, 1, 1, 1);
    m_panel->StartBtnText->SetColor(canStart ? m_panel->ticketInk : white);
    m_panel->StartRedBtn->SetColor(canStart ? white : m_panel->emptyPlate);
    m_panel->StartBtn->SetInteractable(canStart);
}

// ---------------------------------------------------------------- a round
void NetFishMainPanel::OnClickStartBtn() {
    auto* round = Scenes::FindFirst<NetFishManagerCom>();
    int tickets = Player().GetNetFishTicket();
    if (tickets < 1 || !round || round->IsBusy()) return;
    ShowRound(true);  // fade the menu before paying, so that it keeps the old ticket count
    if (int free = WorldOffers::NetFishFreeTicketCount(); free > 0) WorldOffers::SetNetFishFreeTicketCount(free - 1);
    NetFishModel::Inst().BeginRound();
    Player().SetNetFishTicket(tickets - 1, false);
    EvtDispatcher::Trigger(Events::OnNetFishClickPlay);
}

void NetFishMainPanel::ShowRound(bool isPlaying) {
    for (GameObject* menu : {m_panel->LeftMenuGo.Get(), m_panel->RightMenuRect.Get(), m_panel->BottomButtonGo.Get()}) CFramework::SetActiveFaded(*menu, !isPlaying);
    CFramework::SetActiveFaded(*m_panel->GameButtonGo, isPlaying);
    RefreshNextFreeTime();
}

Routine NetFishMainPanel::LateFinish() {
    m_panel->PullBtn->SetInteractable(false);
    co_await Seconds(1);
    m_panel->PullBtn->SetInteractable(true);
    ShowRound(false);
    auto* round = Scenes::FindFirst<NetFishManagerCom>();
    if (auto result = round ? round->TakeRound() : nullptr) NetFishRewardPanel::OpenPanel(std::move(result));
}
