#include "events/town/TownBuildingsFullPanel.h"

#include "core/Events.h"
#include "events/town/TownBuildingUIShowItem.h"
#include "events/town/TownModel.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "ui/pieces/FoldingHelp.h"
#include "ui/pieces/OpenShop.h"

class TownBuildingsFullPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Top/CloseBtn"};
    Part<Button> ShopBtn{this, "ShopBtn"};
    Part<FoldingHelp> Detail{this, "Top/Detail"};
    Part<UGUIListAdapter> ItemList{this, "ScrollView/Content"};
};
FIELDS_OF(TownBuildingsFullPanelCom, PanelView)
PANEL(TownBuildingsFullPanel)
PANEL_SAMPLE(TownBuildingsFullPanel)

void TownBuildingsFullPanel::ShowSample() {
    const auto& houses = TownModel::Current().GetAllBuildingModels();
    for (auto [place, lv] : {std::pair<size_t, int>{0, 54}, {1, 40}, {2, 33}, {3, 26}}) houses.at(place)->SetLevel(lv);
    Mgr::uiMgr()->Add<TownBuildingsFullPanel>();
}

void TownBuildingsFullPanel::Init() {
    m_panel = View<TownBuildingsFullPanelCom>();
    m_panel->Detail->Say({Localized("TownBuildingsFullPanel_Desc1"), Localized("TownBuildingsFullPanel_Desc2")});
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<TownBuildingsFullPanel>(); }});
    m_panel->ShopBtn->OnClick().Add({this, [] { OpenShop("BuildingCard1", "TownBuildingsFullPanel"); }});
    m_panel->ItemList->SetItemType<TownBuildingUIShowItem>();
    for (Events news : {Events::OnUpdateUI, Events::OnAddTownDebris, Events::OnMainMoneyChange}) Listen(news, {this, &TownBuildingsFullPanel::UpdateView});
    // The pass, which opens above this list, may enlarge the centre.
    TownModel::Current().onTownLvChange.Add({this, &TownBuildingsFullPanel::UpdateView});
    UpdateView();
}

void TownBuildingsFullPanel::UpdateView() {
    std::vector<TownBuildingModel*> houses;
    for (const auto& house : TownModel::Current().GetAllBuildingModels()) houses.push_back(house.get());
    m_panel->ItemList->SetData(houses);
}
