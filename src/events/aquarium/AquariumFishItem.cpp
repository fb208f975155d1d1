#include "events/aquarium/AquariumFishItem.h"

#include "engine/data/Fields.h"
#include "missions/collection/RecipeDetailsPanel.h"

FIELDS_OF(AquariumFishItemCom, PanelView)

void AquariumFishItemCom::Awake() {
    PanelView::Awake();
    TileImg = Object()->Get<Image>();
}

void AquariumFishItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<AquariumFishItemCom>();
}

void AquariumFishItem::UpdateView(int idx, const ItemValue& param) {
    BaseItemAdapter::UpdateView(idx, param);
    RefreshView(shown_ = param.Get<AquariumFishModel>());
}

void AquariumFishItem::RefreshView(const AquariumFishModel& model) {
    m_panel->TileImg->SetSprite(model.IsUnlock ? "ui/fish_tile" : "ui/fish_tile_dis");
    m_panel->FishIconImg->SetSprite(AquariumModel::GetBiologicalSprite(model.FishType, !model.IsUnlock));
    m_panel->ActiveImg->SetActive(model.IsUnlock);
    m_panel->warningImg->SetActive(!model.IsUnlock);
}

void AquariumFishItem::OnClickItem() { RecipeDetailsPanel::AddRecipeDetailPanel(shown_.FishType, shown_.IsUnlock); }
