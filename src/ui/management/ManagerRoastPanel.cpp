#include "ui/management/ManagerRoastPanel.h"

#include "engine/numbers/Random.h"
#include "engine/text/FillText.h"
#include "engine/time/Routine.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/WharfNumbers.h"
#include "models/interfaces/IDeviceServices.h"
#include "models/interfaces/IHud.h"
#include "ui/management/MachinePanel.h"
#include "ui/management/MarketSellPanel.h"
#include "ui/management/ShipDetailPanel.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/OpensPanel.h"

class ManagerRoastPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseAreaBtn{this, "CloseArea"};
    Part<Button> ManagerButton{this, "Manager"};
    Part<Button> RoastButton{this, "RoastMain"};
    Part<Button> CloseButton{this, "RoastMain/CloseBtn"};
    Part<Image> ManagerIconImg{this, "Manager"};
    Part<CanvasGroup> RoastMain{this, "RoastMain"};
    Part<GameObject> JumpImg{this, "RoastMain/Jump"};
    Part<Text> RoastDescTxt{this, "RoastMain/Desc"};
};
FIELDS_OF(ManagerRoastPanelCom, PanelView)
PANEL(ManagerRoastPanel)
PANEL_SAMPLE(ManagerRoastPanel)

// ---------------------------------------------------------------- texts
ManagerRoastPanel* ManagerRoastPanel::Add(RoastType roastType, const std::string& text, const std::string& speaker) {
    auto* panel = Mgr::uiMgr()->Add<ManagerRoastPanel>();
    if (!panel) return nullptr;
    panel->roastType = roastType;
    panel->wharf_.Clear();
    panel->m_panel->ManagerIconImg->SetSprite(speaker);
    panel->m_panel->RoastDescTxt->SetText(text);
    return panel;
}

static std::string WorkerTalk() { return Localized(fmt::format("WorkerTalk_{}", Random::Shared().Range(1, 9))); }

void ManagerRoastPanel::OpenWharf(WharfModel& model, RoastType roastType) {
    std::string text = roastType == RoastType::WharfUnlock    ? FillText(Localized("WharfPanel_Prompt"), model.GetNeedFactoryLv())
                       : roastType == RoastType::WharfUpgrade ? WorkerTalk()
                                                              : "";
    ManagerRoastPanel* panel = Add(roastType, text);
    if (!panel) return;
    panel->wharf_ = &model;
    panel->OpenTween();
}

void ManagerRoastPanel::OpenWharf(IShipDetailPanelModel& model, const std::string& speaker) {
    ManagerRoastPanel* panel = Add(RoastType::WharfUpgrade, WorkerTalk(), speaker);
    if (!panel) return;
    panel->wharf_ = &model;
    panel->OpenTween();
}

void ManagerRoastPanel::OpenWharf(RoastType roastType, bool isFirst, const std::string& speaker) {
    static const std::map<RoastType, const char*> texts{
        {RoastType::MapButton, "MapPanel_OpenLimit"},
        {RoastType::MarketPorter, "MarketWareHousePanel_Limit"},
        {RoastType::MarketLocked, "ManagerRoastPanel_LockMarket"},
        {RoastType::RestaurantLocked, "ManagerRoastPanel_LockRestaurant"},
        {RoastType::RestaurantStock, "ManagerRoastPanel_RestaurantStock2"},
        {RoastType::Notification, "Common_NotificationPermissionRequest"},
        {RoastType::NetFishLuck, "NetFishCollectPanel_Desc1"},
    };
    auto known = texts.find(roastType);
    bool lacksFish = roastType == RoastType::RestaurantStock && isFirst;
    std::string text = lacksFish ? Localized("ManagerRoastPanel_RestaurantStock1") : known == texts.end() ? "" : Localized(known->second);
    ManagerRoastPanel* panel = Add(roastType, text, speaker);
    if (!panel) return;
    panel->isFirst = isFirst;
    panel->OpenTween();
}
void ManagerRoastPanel::ShowSample() { OpenWharf(RoastType::MarketLocked); }

// ---------------------------------------------------------------- opening and closing
Routine ManagerRoastPanel::LateOpenClose() {
    co_await Seconds(1.8f);
    CanClose = true;
}

void ManagerRoastPanel::Init() {
    canBack = false;
    m_panel = View<ManagerRoastPanelCom>();
    characterPosition_ = m_panel->ManagerButton->Object()->Rect()->AnchoredPosition();
    bubblePosition_ = m_panel->RoastMain->Object()->Rect()->AnchoredPosition();
    m_panel->CloseAreaBtn->OnClick().Add({this, &ManagerRoastPanel::OnClickClose});
    m_panel->CloseButton->OnClick().Add({this, &ManagerRoastPanel::ClickClose});
    for (Button* button : {m_panel->ManagerButton.Get(), m_panel->RoastButton.Get()}) button->OnClick().Add({this, &ManagerRoastPanel::OnClickJump});
    LateOpenClose();
}

void ManagerRoastPanel::OpenTween() {
    ManagerRoastPanelCom& v = *m_panel;
    GameObject *character = v.ManagerButton->Object(), *bubble = v.RoastMain->Object(), *jump = v.JumpImg.Get(), *close = v.CloseButton->Object();
    openTween.Kill();
    for (GameObject* part : {character, bubble, jump, close}) Tweens::KillAll(part);
    if (roastType == RoastType::Notification) {
        close->SetActive(false);
        Service<IHud>().ShowTopBar(false);
    }
    v.RoastDescTxt->SetVisibleLetters(0);
    for (GameObject* part : {jump, close}) part->SetLocalScale(Vector3(0));
    character->Rect()->SetAnchoredPosition(characterPosition_ + Vector2(350, 0));
    bubble->Rect()->SetAnchoredPosition(bubblePosition_ + Vector2(300, 0));
    bubble->SetLocalScale({0.3f, 1, 1});
    v.RoastMain->SetAlpha(0);

    openTween = Sequence();
    openTween.Insert(0.1f, Tweens::AnchorMove(character, characterPosition_, 0.3f).SetEase(Ease::OutBack));
    openTween.Insert(0.3f, Tweens::Fade(v.RoastMain.Get(), 1, 0.2f).SetEase(Ease::OutQuad));
    openTween.Insert(0.4f, Tweens::AnchorMove(bubble, bubblePosition_, 0.3f).SetEase(Ease::OutQuad));
    openTween.Insert(0.4f, Tweens::Scale(bubble, 1, 0.2f).SetEase(Ease::OutBack));
    openTween.Insert(0.9f, Tweens::Type(v.RoastDescTxt.Get(), 1).SetEase(Ease::Linear));
    openTween.Insert(1.9f, Tweens::Scale(jump, 1.1f, 0.3f));
    openTween.OnComplete({this, &ManagerRoastPanel::OnOpened});
}

void ManagerRoastPanel::OnOpened() {
    Tweens::Scale(m_panel->CloseButton->Object(), 1, 0.3f).SetEase(Ease::OutBack);
    Tweens::Scale(m_panel->JumpImg.Get(), 0.9f, 1).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
}

void ManagerRoastPanel::OnClickClose() {
    if (std::exchange(CanClose, true)) return;
    openTween.Complete();
}

void ManagerRoastPanel::ClickClose() {
    if (!std::exchange(CanClose, false)) return;
    GameObject *character = m_panel->ManagerButton->Object(), *bubble = m_panel->RoastMain->Object();
    Sequence way;
    way.Insert(0, Tweens::AnchorMove(character, characterPosition_ + Vector2(350, 0), 0.3f).SetEase(Ease::InBack));
    way.Insert(0.1f, Tweens::AnchorMove(bubble, bubblePosition_ + Vector2(300, 0), 0.3f).SetEase(Ease::OutQuad));
    way.Insert(0.1f, Tweens::Fade(m_panel->RoastMain.Get(), 0, 0.2f).SetEase(Ease::InQuad));
    way.Insert(0.1f, Tweens::Scale(bubble, {0.2f, 1, 1}, 0.2f).SetEase(Ease::InBack));
    way.OnComplete({this, [] { Mgr::uiMgr()->Close<ManagerRoastPanel>(); }});
}

void ManagerRoastPanel::Close() {
    if (roastType == RoastType::Notification) Service<IHud>().ShowTopBar(true);
    UIObject::Close();
}

// ---------------------------------------------------------------- where a tap leads
bool ManagerRoastPanel::LeadsToMissions() const {
    using enum RoastType;
    return roastType == MapButton || roastType == MarketLocked || roastType == RestaurantLocked || (roastType == WharfUnlock && wharf_);
}

void ManagerRoastPanel::OnClickJump() {
    if (!std::exchange(CanClose, false)) return;
    if (LeadsToMissions()) Service<IHud>().ExpectMissionPanel();
    Mgr::uiMgr()->Close<ManagerRoastPanel>();
    Jump();
}

void ManagerRoastPanel::Jump() {
    using enum RoastType;
    auto showShip = [](IShipDetailPanelModel* wharf) {
        if (wharf) ShipDetailPanel::OpenPanel(*wharf, {ItemType::FishAmount});
    };
    switch (roastType) {
        case WharfUpgrade: return showShip(wharf_.Get());
        case MarketPorter: return MarketSellPanel::AddMarketSell(MarketSellPanel::RoomWithSpace(), {MarketUpgrade::Capacity});
        case Notification: return Service<IDeviceServices>().AskForNotificationPermission();
        case RestaurantStock: {
            if (isFirst) return showShip(Player().GetWharfById(WharfIdOf(SeafoodType::Salmon, Player().GetCurrentChapterUseIndex())));
            CookingBenchModel* bench = Player().GetCookingBenchModelById(1);
            if (!bench || !bench->GetCameraTargetFinder()) return;
            if (auto* panel = MachinePanel::OpenPanel(bench->GetCameraTargetFinder())) panel->ShakeManagerNode();
            return;
        }
        case NetFishLuck: {
            ManagerModel* manager = Player().GetManagerAt(eManagerType::NetFishLucky, 0);
            if (manager && ManagerNode::OpenDetails) ManagerNode::OpenDetails(*manager);
            return;
        }
        case WharfUnlock:
            if (!wharf_) return;
            [[fallthrough]];
        default: OpensPanel::Open("TaskPanel");
    }
}
