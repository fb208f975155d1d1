// The top bar of the town: the player's balances, and the progress in the town's pass.
#include "core/Events.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventStrip.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "ui/hud/WorldTopBar.h"

class TownTopPanelCom : public PanelView {
    REFLECTED
};
FIELDS_OF(TownTopPanelCom, PanelView)

class TownTopPanel : public WorldTopBar {
public:
    void Init() override;

private:
    void CreateListBuildEffect();
};
PANEL(TownTopPanel)

void TownTopPanel::Init() {
    WorldTopBar::Init();
    Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->Follow(*BattlePass::Of(GameType::Town));
    Listen(Events::OnGetTownBuildCards, {this, &TownTopPanel::CreateListBuildEffect});
    UpdateView();
}

void TownTopPanel::CreateListBuildEffect() { FlyToMenu(ePropId::TownBuildingDebris, {"TownAtlas/ic_puzzle_yellow", "TownAtlas/ic_puzzle_purple"}); }
