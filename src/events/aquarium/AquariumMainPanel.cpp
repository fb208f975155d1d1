// The aquarium's main panel: buttons for the dice board, managers, shop and double income, and VIPs with coins or dice.
#include "core/Events.h"
#include "engine/tween/Tween.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumManager.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "tutorial/TutorialModel.h"
#include "ui/hud/UnlockTours.h"
#include "ui/hud/VipArrivals.h"
#include "ui/hud/WorldHud.h"
#include "ui/pieces/OpenShop.h"
#include "ui/pieces/VipNodeCom.h"

class AquariumMainPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> HomeBtn{this, "Center/Setting/Home"};
    Part<Button> AdventureBtn{this, "Bottom/Adventure"};
    Part<Button> ShopBtn{this, "Bottom/Shop"};
    Part<GameObject> AdventureIcon{this, "Bottom/Adventure/AchieveIcon"};
    Part<GameObject> AdventureRedTip{this, "Bottom/Adventure/AchieveIcon/RedPoint"};
    Part<VipNodeCom> CoinVIP{this, "Center/Activity/Coin"};
    Part<VipNodeCom> DiceVIP{this, "Center/Activity/Dice"};
};
FIELDS_OF(AquariumMainPanelCom, PanelView)

class AquariumMainPanel : public WorldHud {
public:
    void Init() override;

protected:
    bool IsOver() override;
    void OnCovered() override;
    void OnReturn(bool isForced) override;

private:
    void UpdateAdventureState();
    void OnClickAdventure();
    Ref<AquariumMainPanelCom> m_panel;
    std::unique_ptr<UnlockTours> tours_;
    bool isShowAdventureTween = false;
};
PANEL(AquariumMainPanel)

// The tank where a manager works, or null.
static GameObject* HallOf(int managerId) {
    ManagerModel* manager = DataStatic::player()->GetManagerById(managerId);
    AquariumManager* tanks = AquariumSystem::Inst().GetAquariumManager();
    AquariumBuildingCom* tank = manager && tanks && manager->Type() == eManagerType::Aquarium ? tanks->GetBuilding(manager->GetPositionId()) : nullptr;
    return tank ? tank->Object() : nullptr;
}

void AquariumMainPanel::Init() {
    WorldHud::Init();
    m_panel = View<AquariumMainPanelCom>();
    tours_ = std::make_unique<UnlockTours>(Callback<void(bool)>(this, &AquariumMainPanel::OnChangeMainPanelMask), &HallOf);
    m_panel->HomeBtn->OnClick().Add({this, [] { DataStatic::player()->ChangeChapter(GameType::Normal, -1); }});
    m_panel->AdventureBtn->OnClick().Add({this, &AquariumMainPanel::OnClickAdventure});
    m_panel->ShopBtn->OnClick().Add({this, [] { OpenShop("", "AquariumMainPanel"); }});
    m_panel->CoinVIP->Init(EVipType::AquariumCoin, VipArrivals::VipActiveTime);
    m_panel->DiceVIP->Init(EVipType::AquariumDice, VipArrivals::VipActiveTime);
    AquariumSystem::Inst().GetAquariumModel().onDiceThrowsChanged.Add({this, &AquariumMainPanel::UpdateAdventureState});
    UpdateAdventureState();
}

bool AquariumMainPanel::IsOver() { return AquariumSystem::Inst().IsPast(); }
static bool IsBoardOpen() { return AquariumSystem::Inst().AquariumGameState() == AquariumSystem::AquariumState::Monopoly; }

void AquariumMainPanel::OnReturn(bool) {
    if (IsBoardOpen()) Tweens::CompleteAll(m_go());  // show this panel immediately, because the board's panel fades out above it
    tours_->Go();
}

// Stay visible until the board's menu has faded in above this panel, so that the world doesn't show through.
void AquariumMainPanel::OnCovered() {
    auto* menu = m_go()->Get<CanvasGroup>();
    if (!IsBoardOpen() || menu->Alpha() == 0) return;  // alpha 0: this panel is already hidden, because the board is open
    Tweens::KillAll(m_go());
    menu->SetAlpha(1);
    Tweens::Fade(menu, 0, 0.15f).SetDelay(0.15f).SetEase(Ease::Linear);
}

// The icon of the dice board's button hops while the player has dice.
void AquariumMainPanel::UpdateAdventureState() {
    bool hasDice = DataStatic::player()->GetAquariumDice() > 0;
    GameObject* icon = m_panel->AdventureIcon.Get();
    m_panel->AdventureRedTip->SetActive(hasDice);
    if (std::exchange(isShowAdventureTween, hasDice) == hasDice) return;
    Tweens::KillAll(icon);
    icon->Rect()->SetAnchoredPosition({0, 50});
    if (!hasDice) return;
    Sequence hop;
    hop.Append(Tweens::AnchorMove(icon, {0, 62}, 0.18f).SetEase(Ease::OutQuad));
    hop.Append(Tweens::AnchorMove(icon, {0, 50}, 0.5f).SetEase(Ease::OutBack));
    hop.AppendPause(2.4f);
    hop.SetLoops(-1);
}

void AquariumMainPanel::OnClickAdventure() {
    TutorialModel& tutorials = TutorialModel::Inst();
    if (tutorials.OpenAquariumTutorialIndex() <= 1) tutorials.SetAquariumTutorialIndex(2);
    AquariumSystem::Inst().OpenDiceBoard();
}
