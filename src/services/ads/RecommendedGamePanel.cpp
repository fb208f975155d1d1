#include "services/ads/RecommendedGamePanel.h"

#include "engine/platform/Device.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"

class RecommendedGamePanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/Hole/Bg/CloseBtn"};
    Part<Button> ConfirmBtn{this, "Root/Hole/Bg/ConfirmBtn"};
};
FIELDS_OF(RecommendedGamePanelCom, PanelView)
PANEL(RecommendedGamePanel)
PANEL_SAMPLE(RecommendedGamePanel)

// The link comes from the remote configuration. Only permit pages of the web and of the store, because other links could start programs on
// this machine.
static bool IsPage(const std::string& link) {
    for (const char* scheme : {"http://", "https://", "market://"})
        if (link.starts_with(scheme)) return true;
    return false;
}

bool RecommendedGamePanel::CanOpen() {
    PlayerModel& player = *DataStatic::player();
    return AppStatic().IsRecommendedGame && IsPage(AppStatic().RecommendedGameUrl) && !DataStatic::playerRecord()->GetHasRecommendedGame() &&
           player.GetCurrentNormalChapter()->GetStarNum() == 1 && player.GetCurrentChapterUseIndex() > 1;
}

void RecommendedGamePanel::ShowSample() { Mgr::uiMgr()->Add<RecommendedGamePanel>(); }
int RecommendedGamePanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::RecommendedGamePanel); }

void RecommendedGamePanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    auto& view = *View<RecommendedGamePanelCom>();
    view.CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecommendedGamePanel>(); }});
    view.ConfirmBtn->OnClick().Add({this, &RecommendedGamePanel::Accept});
}

void RecommendedGamePanel::Accept() {
    DataStatic::playerRecord()->SetHasRecommendedGame(true);
    PlayerModel& player = *DataStatic::player();
    player.SetGem(player.GetGem() + Gems, true);
    if (const std::string& link = AppStatic().RecommendedGameUrl; IsPage(link)) Device::OpenLink(link);
    Mgr::uiMgr()->Close<RecommendedGamePanel>();
}
