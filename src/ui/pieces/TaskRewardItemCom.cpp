#include "ui/pieces/TaskRewardItemCom.h"

#include "core/Kinds.h"
#include "core/StringUtils.h"
#include "data/records/PlayerInfo.h"
#include "data/records/PropInfo.h"
#include "data/records/TownInfo.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(TaskRewardItemCom, PanelView)

std::string TaskRewardItemCom::Picture(const PropInfo& prop) {
    switch (ePropId(prop.PropId)) {
        case ePropId::Money: return "Shop/cash_02";
        case ePropId::Star: return "Shop/star_02";
        case ePropId::Map: return fmt::format("Map/map_{}", prop.GetExtNum());
        case ePropId::Gem: return prop.PropNum < 100 ? "Shop/dem_01" : prop.PropNum < 300 ? "Shop/dem_03" : "Shop/dem_05";
        case ePropId::Conveyor: return fmt::format("SeafoodIcon/seafood_0{}", prop.GetExtNum());
        case ePropId::Coupon: return "Common/ic_big_coupon";
        default: break;
    }
    std::string picture = WorldGoodsPicture(prop);
    return picture.empty() ? prop.GetIconUrl() : picture;
}

void TaskRewardItemCom::Init(const PropInfo& prop) {
    bool isCard = prop.PropId == int(ePropId::ManagerSoul);
    ManagerModel* manager = isCard ? DataStatic::player()->GetManagerById(prop.GetExtNum()) : nullptr;
    Need<GameObject>(Object(), "ManagerNode")->SetActive(manager);
    bool isPieces = prop.PropId == int(ePropId::TownBuildingDebris);
    Need<GameObject>(Object(), "Icon")->SetActive(!isCard && !isPieces);
    // Mark the first cards of a manager as new.
    if (GameObject* tag = Object()->Find("New")) tag->SetActive(manager && !manager->IsUnlocked() && manager->GetUnusedCardNum() <= prop.PropNum);
    if (manager) {
        Need<Image>(Object(), "ManagerNode")->SetSprite(fmt::format("ManagerAtlas/card_{}_01", manager->GetStarStr()));
        Need<Image>(Object(), "ManagerNode/ManagerIcon")->SetSprite(fmt::format("ManagerAtlas/card_{}_02", manager->GetStarStr()));
        Need<Image>(Object(), "ManagerNode/ManagerIcon/Manager")->SetSprite(manager->GetCard());
    }
    if (!isCard) Need<Image>(Object(), "Icon")->SetSprite(Picture(prop));
    ShowPieces(isPieces ? prop.GetExtNum() : 0);
    Need<Text>(Object(), "NumBg/NumTxt")->SetText("+" + StringUtils::GetNumStr(prop.GetBigPropNum()));
}

void TaskRewardItemCom::ShowPieces(int building) {
    GameObject* frame = Need<GameObject>(Object(), "TownNode");
    frame->SetActive(building > 0);
    if (building <= 0) return;
    ShowHousePieces(*frame, building);
    bool isBuilt = false;
    for (const TownInfo& town : DataStatic::player()->Info().townInfos)
        for (const TownBuildingInfo& one : town.buildingInfos) isBuilt |= one.id == building && one.lv > 0;
    if (GameObject* tag = Object()->Find("New")) tag->SetActive(!isBuilt);
}

void TaskRewardItemCom::Fill(GameObject& row, GameObject& cell, const std::vector<PropInfo>& props, std::vector<Ref<GameObject>>& cells) {
    for (const Ref<GameObject>& old : std::exchange(cells, {}))
        if (old) old->Destroy();
    for (const PropInfo& prop : props) {
        GameObject* copy = cell.Clone(&row);
        copy->SetActive(true);
        Need<TaskRewardItemCom>(copy)->Init(prop);
        cells.emplace_back(copy);
    }
    if (auto* line = row.Get<Row>()) MakeRoom(*line, float(props.size()) * (cell.Rect()->Size().x + line->Gap()) - line->Gap());
}

// Shrinks the row if its cells don't fit beside each other.
void TaskRewardItemCom::MakeRoom(Row& row, float wide) {
    UiRect* rect = row.Object()->Rect();
    float room = rect->Size().x * row.Object()->LocalScale().x, scale = std::min(1.0f, room / std::max(wide, 1.0f));
    rect->SetWidth(room / scale);
    row.Object()->SetLocalScale(Vector3(scale));
}
