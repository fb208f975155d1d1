#include "events/town/TownTopPanel.h"

#include "core/EventArgs.h"
#include "core/Events.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventStrip.h"
#include "events/town/TownModel.h"
#include "framework/ui/PanelView.h"

class TownTopPanelCom : public PanelView {
    LISTED
};
FIELDS_OF(TownTopPanelCom, PanelView)
PANEL(TownTopPanel)

void TownTopPanel::Init() {
    WorldTopBar::Init();
    strip_ = Need<EventStrip>(m_go(), "Top/Currency/BattlePass");
    strip_->Follow(*BattlePass::Of(GameType::Town));
    TownModel::Current().onPopulationChanged.Add({this, [this](int) { strip_->Refresh(); }});
    Listen(Events::OnGetTownBuildCards, {this, [this] { FlyThings(ePropId::TownBuildingDebris, {"TownAtlas/ic_puzzle_yellow", "TownAtlas/ic_puzzle_purple"}); }});
    UpdateView();
}
