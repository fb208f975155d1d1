#include "ui/pieces/PropItem2.h"

#include "core/Kinds.h"
#include "core/StringUtils.h"
#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(PropItem2Com, PanelView, AutoSetColor)

void PropItem2::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<PropItem2Com>();
}

void PropItem2::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    Show(param.Get<PropInfo>());
}

void PropItem2::Show(const PropInfo& prop) {
    constexpr Color Plain{32 / 255.0f, 95 / 255.0f, 204 / 255.0f, 1}, Multiplied{1, 119 / 255.0f, 40 / 255.0f, 1};
    if (!m_panel) return;
    auto kind = ePropId(prop.GetPropId());
    bool isChest = kind >= ePropId::FreeChest && kind <= ePropId::LengendChest;
    std::string icon = isChest ? WorldGoodsPicture(prop) : prop.GetIconUrl();
    m_panel->IconImg->Object()->SetActive(!icon.empty());
    if (!icon.empty()) m_panel->IconImg->SetSprite(icon);

    Text& number = *m_panel->ItemNumTxt;
    BigInteger amount = prop.GetBigPropNum();
    if (!m_panel->AutoSetColor) number.SetText(StringUtils::GetNumStr(amount));
    else number.SetText(amount.IsZero() ? "×1" : "×" + StringUtils::GetNumStr(amount));
    if (kind == ePropId::RareChest || kind == ePropId::EpicChest) return;
    if (kind == ePropId::FreeChest) number.SetColor(Plain);
    else if (m_panel->AutoSetColor) number.SetColor(prop.Multiple > 1 ? Multiplied : Plain);
}
