#include "ui/management/ManagerMuster.h"

#include "data/records/SaveStatic.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/Workplace.h"

FIELDS_OF(ManagerMusterCom, PanelView)

class WorkplaceCard : public ManagerNode {
    void UpdateView(int index, const ItemValue& param) override {
        ManagerNode::UpdateView(index, param);
        if (auto* manager = param.Get<ManagerModel*>()) ShowWorkplace(Workplace::Of(*manager).picture);
    }
};

void ManagerMuster::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<ManagerMusterCom>();
    m_panel->Content->SetItemType<WorkplaceCard>();
}

static Color InkOf(int rarity) {
    constexpr Color inks[] = {{0x1B / 255.0f, 0x56 / 255.0f, 0xA6 / 255.0f, 1}, {0x5F / 255.0f, 0x2F / 255.0f, 0xB5 / 255.0f, 1},
                              {0x8F / 255.0f, 0x52 / 255.0f, 0, 1}, {0x9C / 255.0f, 0x2A / 255.0f, 0x1B / 255.0f, 1}};
    return inks[std::clamp(rarity, 0, 3)];
}

void ManagerMuster::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    auto group = param.Get<ManagerMusterModel>();
    std::vector<ManagerModel*> managers = group.Managers();
    if (AppStatic().IsOpenManagerPanel && !SaveStatic::GetManagerOnlyShowOwned())
        std::erase_if(managers, [](const ManagerModel* m) { return !m->IsUnlocked() && !m->IsCardEnough(); });
    gameObject()->SetActive(!managers.empty());
    if (managers.empty()) return;
    std::string rarity = group.Star;
    m_panel->CardImg->SetSprite("ManagerTC/ic_card_" + rarity);
    if (!rarity.empty()) rarity[0] = char(std::toupper(uint8_t(rarity[0])));
    m_panel->TitleTxt->SetText(FillText(Localized("ManagerPanel_CardsOf"), Localized("Common_" + rarity)));
    m_panel->TitleTxt->SetColor(InkOf(managers[0]->GetStar()));
    m_panel->Content->SetData(managers);
}

ManagerNode* ManagerMuster::CardOf(const ManagerModel* manager) const {
    const auto& shown = m_panel->Content->Data();
    for (size_t i = 0; i < shown.size(); ++i)
        if (manager && shown[i].Get<ManagerModel*>() == manager) return static_cast<ManagerNode*>(m_panel->Content->GetItem(int(i)));
    return nullptr;
}
