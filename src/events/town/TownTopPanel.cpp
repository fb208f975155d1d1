#include "events/town/TownTopPanel.h"

#include "core/EventArgs.h"
#include "core/Events.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventStrip.h"
#include "events/town/TownModel.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IAnalytics.h"

class TownTopPanelCom : public PanelView {
    LISTED
};
FIELDS_OF(TownTopPanelCom, PanelView)
PANEL(TownTopPanel)

void TownTopPanel::Init() {
    WorldTopBar::Init();
    strip_ = Need<EventStrip>(m_go(), "Top/Currency/BattlePass");
    strip_->Follow(*BattlePass::Of(GameType::Town));
    TownModel& town = TownModel::Current();
    town.onPopulationChanged.Add({this, [this](int) { strip_->Refresh(); }});
    town.onPassLvChanged.Add({this, [this](int) { ReportPass(); }});
    Listen(Events::OnGetTownBuildCards, {this, [this] { FlyThings(ePropId::TownBuildingDebris, {"TownAtlas/ic_puzzle_yellow", "TownAtlas/ic_puzzle_purple"}); }});
    UpdateView();
    ReportPass();
}

// Each level once in a life.
void TownTopPanel::ReportPass() {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    int level = TownModel::Current().PassLv();
    if (record.GetTownBattlePassLv() >= level) return;
    record.SetTownBattlePassLv(level);
    Json parameters = Json::Object();
    parameters.Set("Lv", fmt::format("Lv_{}", level));
    Ask<IAnalytics>().Event(Const::Town_BattlePass, parameters);
}
