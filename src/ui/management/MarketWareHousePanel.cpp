#include "ui/management/MarketWareHousePanel.h"

#include "core/Events.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IWorlds.h"
#include "ui/pieces/ManagerNode.h"

static MarketModel& Stock() { return *Player().GetMarketModelByType(MarketUpgrade::Capacity); }

// ---------------------------------------------------------------- a seafood
class MarketWareHouseNodeCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> RecipeDisBgImg{this, "RecipeDisBg"};
    Part<GameObject> RecipeActiveBgImg{this, "RecipeActiveBg"};
    Part<Image> RecipeIconImg{this, "RecipeActiveBg/RecipeIcon"};
    Part<Image> UnknownImg{this, "RecipeDisBg/RecipeIcon"};
    Part<Text> StockTxt{this, "StockTxt"};
    void Init(SeafoodType seafood, int level) {
        seafood_ = seafood;
        bool isKnown = level > 0 && Player().IsUnlockMachine(seafood);
        RecipeActiveBgImg->SetActive(isKnown);
        RecipeDisBgImg->SetActive(!isKnown);
        if (isKnown) RecipeIconImg->SetSprite(fmt::format("SeafoodIcon/seafood_box_{}_{}", int(seafood), level));
        else UnknownImg->SetSprite(fmt::format("SeafoodIcon/seafood_box_{}_1", int(seafood)));
        ChangeStock();
    }
    void ChangeStock() { StockTxt->SetText(FillText(Localized("MarketWareHousePanel_Stock"), Stock().GetCurrentSeafoodCapacity(seafood_))); }

private:
    SeafoodType seafood_ = SeafoodType::Salmon;
};
FIELDS_OF(MarketWareHouseNodeCom, PanelView)

// ---------------------------------------------------------------- the panel
class MarketWareHousePanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "MainBg/Bg/CloseBtn"};
    Part<Text> NameTxt{this, "MainBg/Top/Name"};
    Part<Text> ForkliftTipsTxt{this, "MainBg/Top/Infos/Forklift/Tips"};
    Part<Text> ForkliftDescTxt{this, "MainBg/Top/Infos/Forklift/Right/Desc"};
    Part<Text> HandlingTipsTxt{this, "MainBg/Top/Infos/Handling/Tips"};
    Part<Text> HandlingDescTxt{this, "MainBg/Top/Infos/Handling/Right/Desc"};
    Part<Text> InfoTitleTxt{this, "MainBg/Infos/Price/Tips"};
    Part<Text> InfoCountTxt{this, "MainBg/Infos/Price/CountTxt"};
    Part<Bar> BarImg{this, "MainBg/Infos/Price/Slider"};
    Part<GameObject> ScrollContent{this, "MainBg/Infos/ScrollContent"};
    Part<GameObject> ContentTrans{this, "MainBg/Infos/ScrollContent/viewport/content"};
    Part<GameObject> ItemGo{this, "MainBg/Infos/Bottom/Item"};
    Part<GameObject> ManagerCard{this, "MainBg/Top/ManagerNode/ManagerNode"};
};
FIELDS_OF(MarketWareHousePanelCom, PanelView)
PANEL(MarketWareHousePanel)
PANEL_SAMPLE(MarketWareHousePanel)

MarketWareHousePanel::MarketWareHousePanel() = default;
MarketWareHousePanel::~MarketWareHousePanel() = default;

void MarketWareHousePanel::AddMarketWareHouse() {
    auto* panel = Mgr::uiMgr()->Add<MarketWareHousePanel>();
    if (!panel) return;
    int first = 0;
    panel->LookAt(Service<IWorlds>().MarketSellPlace(first, true));
    panel->UpdateUI();
}

void MarketWareHousePanel::Init() {
    WorldSheet::Init();
    m_panel = View<MarketWareHousePanelCom>();
    m_panel->CloseBtn->OnClick().Add({this, &MarketWareHousePanel::OnClickCloseBtn});
    m_node = std::make_unique<ManagerNode>(m_panel->ManagerCard.Get());
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnRefreshManagerNodeUI, Events::OnRefreshMgrCard}) Listen(news, {this, &MarketWareHousePanel::UpdateUI});
    Listen(Events::OnMarketCasesCountChange, {this, &MarketWareHousePanel::OnMarketCasesCountChange});
    m_panel->NameTxt->SetText(Localized("Common_Warehouse"));
    m_panel->ForkliftTipsTxt->SetText(AsLabel(Localized("DetailsPanel_Market_Carry_Capacity")));
    m_panel->HandlingTipsTxt->SetText(AsLabel(Localized("DetailsPanel_Market_Worker_Capacity")));
    m_panel->InfoTitleTxt->SetText(AsLabel(Localized("Common_Inventory")));
    AddNodes();
}

// Adds one cell for each seafood that this chapter can have. More than six cells scroll horizontally.
void MarketWareHousePanel::AddNodes() {
    constexpr size_t InARow = 6;
    std::vector<ManagerModel*> sellers = Player().GetManagersByType(eManagerType::Selling);
    std::erase_if(sellers, [last = KindsPerRoom * Player().GetCurrentChapterUseIndex()](const ManagerModel* m) { return m->GetPositionId() > last; });
    const auto& kinds = Player().GetAllCollection();
    size_t count = std::min(sellers.size(), kinds.size());
    GameObject* parent = count > InARow ? m_panel->ContentTrans.Get() : m_panel->ItemGo->Parent();
    m_panel->ScrollContent->SetActive(count > InARow);
    for (size_t i = 0; i < count; ++i) {
        WharfModel* wharf = Player().GetWharfByManager(sellers[i]);
        GameObject* node = m_panel->ItemGo->Clone(parent);
        node->SetActive(true);
        nodeComs.push_back(node->Get<MarketWareHouseNodeCom>());
        nodeComs.back()->Init(kinds[i].seafoodType, wharf && wharf->IsUnlock() ? Player().GetMachineMaxClickLevel(kinds[i].seafoodType) : 0);
    }
}

void MarketWareHousePanel::UpdateUI() {
    if (IsLeaving()) return;
    m_panel->ForkliftDescTxt->SetText(std::to_string(Player().GetMarketCarryCapacityByManager()));
    m_panel->HandlingDescTxt->SetText(std::to_string(Player().GetMarketWorkerCapacityByManager()));
    ShowStock();
    m_node->MachinePanelShow(Player().GetManagerAt(eManagerType::MarketCarry, 0), false);
}

void MarketWareHousePanel::ShowStock() {
    int inside = Stock().GetCurrentInsideRemainingCount(), most = Stock().GetCurrentCapacity();
    m_panel->InfoCountTxt->SetText(fmt::format("{}/{}", inside, most));
    m_panel->BarImg->SetValue(float(inside) / float(std::max(most, 1)));
}

void MarketWareHousePanel::OnMarketCasesCountChange() {
    ShowStock();
    for (const auto& node : nodeComs) node->ChangeStock();
}
