// The aquarium's top bar: coins, gems and crystals, and below them the strip with its pass and missions. The strip also stays visible above
// the dice board. Other panels that need its space replace it with a counter for the dice.
#include "core/Events.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/aquarium/MonopolyPanel.h"
#include "events/shared/AquariumTaskPanel.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventMissions.h"
#include "events/shared/EventStrip.h"
#include "framework/ui/Panel.h"
#include "ui/hud/WorldTopBar.h"

class AquariumTopPanel : public WorldTopBar {
public:
    void Init() override;

protected:
    void OnCover(bool isCovered) override;

private:
    void OnPanelMoves(const EventArgs& args);
};
PANEL(AquariumTopPanel)
static const bool taskSample = (CFramework::RegisterSample("AquariumTaskPanel", [] { AquariumTaskPanel::OpenUI(*AquariumSystem::GetTopMissionModels().at(0)); }), true);

void AquariumTopPanel::Init() {
    WorldTopBar::Init();
    // [whether the player can leave, buy or roll]
    Listen(Events::OnMonopolyPanelLocking, {this, [this](const EventArgs& args) { Need<CanvasGroup>(m_go(), "Top/Currency")->SetInteractable(args.Get<bool>(0)); }});
    Listen(Events::OnMoveMainNode, {this, &AquariumTopPanel::OnPanelMoves});
    Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->Follow(*BattlePass::Of(GameType::Aquarium), &AquariumSystem::Inst());
    Need<EventMissions>(m_go(), "Top/Currency/BattlePass")->Follow(&AquariumSystem::GetTopMissionModels);
}

// ---------------------------------------------------------------- the strip
// Keep the strip visible above the dice board, unless another panel covers the board.
void AquariumTopPanel::OnCover(bool isCovered) {
    bool isBoardAlone = Mgr::uiMgr()->Get<MonopolyPanel>() && Mgr::uiMgr()->CurPanelCount() <= 3;
    WorldTopBar::OnCover(isCovered && !isBoardAlone);
}

// [whether a panel closes; otherwise, one opens]
void AquariumTopPanel::OnPanelMoves(const EventArgs& args) {
    bool isClosing = args.Get<bool>(0);
    if (isClosing && Mgr::uiMgr()->Get<MonopolyPanel>() && Mgr::uiMgr()->CurPanelCount() <= 4) WorldTopBar::OnCover(false);
}
