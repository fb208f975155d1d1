#include "debug/BingoTestPanel.h"

#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "events/christmas/ChristmasBingoManager.h"
#include "events/christmas/ChristmasModel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class BingoTestPanelCom : public PanelView {
    LISTED
public:
    Ref<Image> BgImg;
    Ref<ChristmasBingoManager> BingoGameManager;
    Ref<Button> RandomRewardBtn;
    void Awake() override { Bind(BgImg, "Bg"); }
};
FIELDS_OF(BingoTestPanelCom, PanelView, BingoGameManager, RandomRewardBtn)
PANEL(BingoTestPanel)

BingoTestPanel* BingoTestPanel::OpenBingoTestPanel() { return Mgr::uiMgr()->Add<BingoTestPanel>(); }

void BingoTestPanel::Init() {
    m_panel = View<BingoTestPanelCom>();
    BingoGame()->Show(ChristmasModel::Inst().GetBingoModel());
    m_panel->RandomRewardBtn->OnClick().Add({this, &BingoTestPanel::GetRandomCell});
}
ChristmasBingoManager* BingoTestPanel::BingoGame() const { return m_panel->BingoGameManager.Get(); }

void BingoTestPanel::GetRandomCell() {
    const ChristmasBingoModel& board = ChristmasModel::Inst().GetBingoModel();
    ChristmasBingoCellModel* cell = board.GetRandomCell();
    if (!cell) return;
    cell->GetReward();
    std::ignore = board.CheckBingoReward();
    DataStatic::player()->Save();
    BingoGame()->Refresh();
}

void BingoTestPanel::Close() {
    m_panel->RandomRewardBtn->OnClick().Clear();
    UIObject::Close();
}
