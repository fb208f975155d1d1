#include "shop/packs/ChapterGiftNodeCom.h"

#include "core/Kinds.h"
#include "core/StringUtils.h"
#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(ChapterGiftNodeCom, PanelView)

static std::string PictureOf(const PropInfo& prop) {
    switch (ePropId(prop.PropId)) {
        case ePropId::Money: return "Shop/cash_02";
        case ePropId::Star: return "Shop/star_02";
        case ePropId::Gem: return "Shop/dem_02";
        case ePropId::ConstructionPoints: return "Shop/cpoint_02";
        case ePropId::ConsistentlyIncomeBuff: return "Main/ic_buff_double_profit";
        case ePropId::ConsistentlySpeedBuff: return "Main/ic_buff_speed_up";
        default: break;
    }
    std::string picture = WorldGoodsPicture(prop);
    return picture.empty() ? prop.GetIconUrl() : picture;
}

void ChapterGiftNodeCom::Init(const PropInfo& prop, Color bottom, const std::string& tile) {
    bool isCard = prop.PropId == int(ePropId::ManagerSoul), isBuilding = prop.PropId == int(ePropId::TownBuildingDebris);
    ManagerModel* manager = isCard ? DataStatic::player()->GetManagerById(prop.GetExtNum()) : nullptr;
    Need<Image>(Object(), "Tile")->SetSprite(tile);
    Need<GameObject>(Object(), "managerIcon")->SetActive(manager);
    Need<GameObject>(Object(), "icon")->SetActive(!manager && !isBuilding);
    Need<GameObject>(Object(), "TownBg")->SetActive(isBuilding);
    if (manager) {
        Need<Image>(Object(), "managerIcon")->SetSprite(fmt::format("ManagerAtlas/card_{}_01", manager->GetStarStr()));
        Need<Image>(Object(), "managerIcon/icon")->SetSprite(fmt::format("ManagerAtlas/card_{}_02", manager->GetStarStr()));
        Need<Image>(Object(), "managerIcon/icon/ManagerNode")->SetSprite(manager->GetCard());
    } else if (isBuilding) {
        ShowHousePieces(*Need<GameObject>(Object(), "TownBg"), prop.GetExtNum());
    } else {
        Need<Image>(Object(), "icon")->SetSprite(PictureOf(prop));
    }
    Need<Image>(Object(), "bottom")->SetColor(bottom);
    bool isCounted = isCard || isBuilding || prop.PropId == int(ePropId::TownManagerChest);
    bool isBuff = prop.PropId == int(ePropId::ConsistentlyIncomeBuff) || prop.PropId == int(ePropId::ConsistentlySpeedBuff);
    std::string amount = StringUtils::GetNumStr(prop.GetBigPropNum());
    Text& count = *Need<Text>(Object(), "bottom/Txt");
    count.SetOutline(Color(bottom.r * 0.45f, bottom.g * 0.45f, bottom.b * 0.45f, 1), 2);
    count.SetText(isBuff ? FillText(Localized("Common_BuffDays"), 2) : isCounted ? "×" + amount : amount);
}
