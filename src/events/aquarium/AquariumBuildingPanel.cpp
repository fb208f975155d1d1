#include "events/aquarium/AquariumBuildingPanel.h"

#include "engine/text/FillText.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumFishItem.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"

using Animal = AquariumBiologicalTypes;

class AquariumBuildingPanelCom : public EventBuildingSheetCom {
    REFLECTED
public:
    Part<UGUIListAdapter> FishList{this, "MainBg/Top/FishGroup"};
    Part<GameObject> Limit{this, "MainBg/Top/Limit"};
    Part<Text> featuredTxt{this, "MainBg/Top/FishCard/featuredTxt"};
    Part<Text> LimitTxt{this, "MainBg/Top/Limit/Row/LimitTxt"};
};
FIELDS_OF(AquariumBuildingPanelCom, EventBuildingSheetCom)
PANEL(AquariumBuildingPanel)
PANEL_SAMPLE(AquariumBuildingPanel)

void AquariumBuildingPanel::AddPanel(Finder& tank) {
    if (auto* panel = Mgr::uiMgr()->Add<AquariumBuildingPanel>()) panel->Show(tank);
}
void AquariumBuildingPanel::ShowSample() {
    if (auto* panel = Mgr::uiMgr()->Add<AquariumBuildingPanel>()) panel->InitData(*AquariumSystem::Inst().GetAquariumModel().GetAllAquariumBuildingModel().at(4));
}

void AquariumBuildingPanel::Init() {
    EventBuildingSheet::Init();
    m_panel = View<AquariumBuildingPanelCom>();
    m_panel->featuredTxt->SetText(AsLabel(Localized("AquariumBuildingPanel_Feature")));
    m_panel->FishList->SetItemType<AquariumFishItem>();
}

AquariumBuildingModel& AquariumBuildingPanel::Tank() const { return static_cast<AquariumBuildingModel&>(Building()); }
float AquariumBuildingPanel::ExtraHeight() const {
    constexpr float LineHeight = 68;  // height of the line that names the missing animal
    return Tank().MissingAnimal() != Animal::None ? LineHeight : 0;
}

void AquariumBuildingPanel::UpdateView() {
    m_panel->FishList->SetData(Tank().GetFishModels());
    Animal missing = Tank().MissingAnimal();
    m_panel->Limit->SetActive(missing != Animal::None);
    if (missing != Animal::None) m_panel->LimitTxt->SetText(FillText(Localized("AquariumBuildingPanel_FishLimit"), AquariumModel::NameOf(missing)));
    EventBuildingSheet::UpdateView();
}

void AquariumBuildingPanel::ClickBuildDis() {
    if (Tank().MissingAnimal() != Animal::None) AquariumBuildingModel::GoToTheBoard();
    else EventBuildingSheet::ClickBuildDis();
}
