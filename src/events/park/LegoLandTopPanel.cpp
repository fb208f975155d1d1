#include "events/park/LegoLandTopPanel.h"

#include "core/EvtDispatcher.h"
#include "data/records/EventInfo.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Routine.h"
#include "events/park/LegoLandModel.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventStrip.h"
#include "events/shared/EventTasks.h"

PANEL(LegoLandTopPanel)

void LegoLandTopPanel::Init() {
    WorldTopBar::Init();
    Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->Follow(*BattlePass::Of(GameType::LegoLand));
    auto* tasks = Need<EventTasks>(m_go(), "Top/Currency/BattlePass");
    tasks->Follow(&LegoLandModel::GetTopMissionModels);
    auto fold = [](bool isFolded) {
        LegoLandModel::Inst().Info().hideTopBattlePass = isFolded;
        EvtDispatcher::Trigger(Events::OnLegoLandBattlePassChange, {isFolded});
    };
    tasks->AllowFolding(LegoLandModel::Inst().Info().hideTopBattlePass, {this, fold});
    Tick();
}

Routine LegoLandTopPanel::Tick() {
    for (;;) {
        Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->ShowTime(LegoLandModel::Inst().GetLeftTime());
        co_await Seconds(1);
    }
}

void LegoLandTopPanel::UpdateView() {
    WorldTopBar::UpdateView();
    Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->Refresh();
}
void LegoLandTopPanel::UpdateMoney() {
    WorldTopBar::UpdateMoney();
    Need<EventStrip>(m_go(), "Top/Currency/BattlePass")->Refresh();
}
