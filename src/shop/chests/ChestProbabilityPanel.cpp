#include "shop/chests/ChestProbabilityPanel.h"

#include "core/EventArgs.h"
#include "core/Events.h"
#include "data/tables/Const.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "shop/ShopCells.h"
#include "shop/ShopModel.h"

PANEL(ChestProbabilityPanel)
PANEL_SAMPLE(ChestProbabilityPanel)

// ---------------------------------------------------------------- the odds
// Chests of event worlds hold cards or something else; that comes first.
std::vector<ChestOdds> ChestOdds::Of(ChestType type) {
    using C = ChestType;
    auto cards = [](const auto& weights) {
        static constexpr const char *pictures[] = {"ManagerTC/ic_card_blue", "ManagerTC/ic_card_purple", "ManagerTC/ic_card_yellow"},
                                    *names[] = {"Common_Blue", "Common_Purple", "Common_Yellow"};
        std::vector<ChestOdds> odds;
        for (size_t i = 0; i < weights.size(); ++i) odds.push_back({pictures[i], Localized(names[i]), weights[i]});
        return odds;
    };
    auto other = [](const auto& weights, const char* picture, const char* name) {
        return std::vector<ChestOdds>{{picture, Localized(name), weights[1]}, {"ManagerTC/ic_card_purple", Localized("Common_Purple"), weights[0]}};
    };
    switch (type) {
        case C::ShopPanel_FREECHEST:
        case C::ShopPanel_CHRISTMASFREEGIFT: return cards(Const::FREECHEST_Probability);
        case C::ShopPanel_RARECHEST:
        case C::ShopPanel_CHRISTMASRAREGIFT: return cards(Const::RARECHEST_Probability);
        case C::ShopPanel_EPICCHEST: return cards(Const::EPICCHEST_Probability);
        case C::ShopPanel_LEGENDARYCHEST: return cards(Const::LEGENDARYCHEST_Probability);
        case C::ShopPanel_SHOPKEEPERCHEST: return cards(Const::SHOPKEEPERCHEST_Probability);
        case C::ShopPanel_BUILDINGCHEST:
            return {{"TownAtlas/ic_puzzle_yellow", Localized("Common_Blue"), Const::BUILDINGCHEST_Probability[0]},
                    {"TownAtlas/ic_puzzle_purple", Localized("Common_Purple"), Const::BUILDINGCHEST_Probability[1]}};
        case C::ShopPanel_FREEBARREL: return other(Const::FREEBARREL_Probability, "Common/ic_sapphire", "ShopPanel_AquariumCrystal");
        case C::ShopPanel_GOLDBARREL: return other(Const::GOLDBARREL_Probability, "Common/ic_sapphire", "ShopPanel_AquariumCrystal");
        case C::ShopPanel_LegoLandFREEGIFT: return other(Const::FREEBARREL_Probability, "Common/ic_battery_lego", "ShopPanel_LegoLandBattery");
        case C::ShopPanel_LegoLandRAREGIFT: return other(Const::GOLDBARREL_Probability, "Common/ic_battery_lego", "ShopPanel_LegoLandBattery");
        case C::ShopPanel_NETFISHFREECHEST: return other(Const::NETFISHFREE_Probability, "Common/ic_star", "ShopPanel_STAR");
        case C::ShopPanel_NETFISHRARECHEST: return other(Const::NETFISHRARE_Probability, "Common/ic_star", "ShopPanel_STAR");
        default: return {};
    }
}

namespace {
class ChestProbabilityInfo : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        auto odds = param.Get<ChestOdds>();
        Need<Image>(gameObject(), "managerIcon")->SetSprite(odds.picture);
        Need<Text>(gameObject(), "name")->SetText(odds.text);
        Need<Text>(gameObject(), "probability")->SetText(fmt::format("{}%", odds.percent));
        Need<Bar>(gameObject(), "bar")->SetValue(float(odds.percent) / 100);
    }
};
}  // namespace

// ---------------------------------------------------------------- the panel
void ChestProbabilityPanel::OpenPanel(ChestType type, int itemId) {
    if (type == ChestType::ShopPanel_GUIDE) return;
    if (auto* panel = Mgr::uiMgr()->Add<ChestProbabilityPanel>()) panel->InitView(type, itemId);
}
void ChestProbabilityPanel::ShowSample() { OpenPanel(ChestType::ShopPanel_EPICCHEST, 3); }

void ChestProbabilityPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    for (const char* path : {"CloseArea", "Bg/CloseBtn"}) Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ChestProbabilityPanel>(); }});
    Need<UGUIListAdapter>(m_go(), "Bg/Content")->SetItemType<ChestProbabilityInfo>();
    Need<UGUIListAdapter>(m_go(), "Bg/Price")->SetItemType<ChestItem>();
    // Whatever was done about the chest, its odds have been read.
    Listen(Events::RefreshShopPanel, {this, [] { Mgr::uiMgr()->Close<ChestProbabilityPanel>(); }});
}

void ChestProbabilityPanel::InitView(ChestType type, int itemId) {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoById(itemId);
    if (!item) return CloseSelf();
    std::vector<ChestOdds> odds = ChestOdds::Of(type);
    bool isMainGame = type <= ChestType::ShopPanel_LEGENDARYCHEST;
    Need<Text>(m_go(), "Bg/Title")->SetText(item->GetLocalizationName());
    Need<Text>(m_go(), "Bg/Desc")->SetText(FillText(Localized(isMainGame ? "ShopPanel_ChestGuaranteed" : "ShopPanel_AquariumChestGuaranteed"), Const::ChestCardNum[size_t(type)]));
    Need<UGUIListAdapter>(m_go(), "Bg/Content")->SetData(odds);
    Need<UGUIListAdapter>(m_go(), "Bg/Price")->SetData(ShopRows{item});
    Need<Button>(m_go(), "Bg/Price/Row1/Tips")->SetInteractable(false);
    Need<GameObject>(m_go(), "Bg/Price/Row1/Tips/Info")->SetActive(false);
}
