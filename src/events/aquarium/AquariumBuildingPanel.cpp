#include "events/aquarium/AquariumBuildingPanel.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "models/Texts.h"

using Animal = AquariumBiologicalTypes;

class AquariumBuildingPanelCom : public EventBuildingSheetCom {
    LISTED
public:
    Ref<GameObject> FishGroup, Limit;
    Ref<Text> LimitTxt;
    void Awake() override {
        EventBuildingSheetCom::Awake();
        Bind(FishGroup, "MainBg/Top/FishGroup");
        Bind(Limit, "MainBg/Top/Limit");
        Bind(LimitTxt, "MainBg/Top/Limit/Row/LimitTxt");
    }
};
FIELDS_OF(AquariumBuildingPanelCom, EventBuildingSheetCom)
PANEL(AquariumBuildingPanel)
PANEL_SAMPLE(AquariumBuildingPanel)

void AquariumBuildingPanel::AddPanel(Finder& hall) {
    if (auto* panel = Mgr::uiMgr()->Add<AquariumBuildingPanel>()) panel->Show(hall);
}
void AquariumBuildingPanel::ShowSample() {
    if (auto* panel = Mgr::uiMgr()->Add<AquariumBuildingPanel>()) panel->Show(*AquariumSystem::Inst().GetAquariumModel().GetAllAquariumBuildingModel().at(4));
}

void AquariumBuildingPanel::Init() {
    EventBuildingSheet::Init();
    m_panel = View<AquariumBuildingPanelCom>();
    for (int i = 0; GameObject* tile = m_panel->FishGroup->Child(i); ++i)
        Need<Button>(tile)->OnClick().Add({this, [this, i] {
                                               Animal animal = Hall().Animals().at(size_t(i));
                                               RecipeDetailsPanel::AddRecipeDetailPanel(animal, AquariumSystem::Inst().GetAquariumModel().IsBiologicalTypeUnlocked(animal));
                                           }});
}

AquariumBuildingModel& AquariumBuildingPanel::Hall() const { return static_cast<AquariumBuildingModel&>(Building()); }
bool AquariumBuildingPanel::IsBlocked() const { return Hall().MissingAnimal() != Animal::None; }
float AquariumBuildingPanel::RoomForMore() const {
    constexpr float LineHeight = 68;  // who is missing
    return IsBlocked() ? LineHeight : 0;
}

void AquariumBuildingPanel::UpdateView() {
    std::vector<Animal> animals = Hall().Animals();
    for (size_t i = 0; GameObject* tile = m_panel->FishGroup->Child(int(i)); ++i) {
        tile->SetActive(i < animals.size());
        if (i >= animals.size()) continue;
        bool isFree = AquariumSystem::Inst().GetAquariumModel().IsBiologicalTypeUnlocked(animals[i]);
        Need<Image>(tile)->SetSprite(isFree ? "ui/fish_tile" : "ui/fish_tile_dis");
        Need<Image>(tile, "FishIcon")->SetSprite(AquariumModel::GetBiologicalSprite(animals[i], !isFree));
        Need<GameObject>(tile, "Active")->SetActive(isFree);
        Need<GameObject>(tile, "warning")->SetActive(!isFree);
    }
    Animal missing = Hall().MissingAnimal();
    m_panel->Limit->SetActive(missing != Animal::None);
    if (missing != Animal::None) m_panel->LimitTxt->SetText(FillText(Localized("AquariumBuildingPanel_FishLimit"), AquariumModel::NameOf(missing)));
    EventBuildingSheet::UpdateView();
}

void AquariumBuildingPanel::LeadToMissing() {
    if (IsBlocked()) AquariumBuildingModel::GoToTheBoard();
    else EventBuildingSheet::LeadToMissing();
}
