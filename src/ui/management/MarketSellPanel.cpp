#include "ui/management/MarketSellPanel.h"

#include "core/Events.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "data/tables/ImgNameConst.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IWorlds.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/UpgradeRow.h"
#include "ui/pieces/Wallet.h"

// ---------------------------------------------------------------- a row
class MarketItem : public UpgradeRow {
public:
    explicit MarketItem(GameObject& row) : UpgradeRow(row) {}
    void UpdateUI(MarketUpgrade kind, int room, const std::vector<MarketUpgrade>& shakeTypes);

private:
    int Level() const;
    BigInteger Price() const;
    void ShowEffect(int level);
    bool OnClickLvUpBtn() override;
    std::unique_ptr<MarketModel> model;
    MarketUpgrade _type = MarketUpgrade::Profit;
    BigInteger cost;
    int curRoomIndex = -1;
};

int MarketItem::Level() const {
    switch (_type) {
        case MarketUpgrade::Profit: return model->GetProfitLv(curRoomIndex);
        case MarketUpgrade::Capacity: return model->GetCapacityLv(curRoomIndex);
        case MarketUpgrade::Efficiency: return model->GetEfficiencyLv(curRoomIndex);
        default: return model->GetQueueLv(curRoomIndex);
    }
}
BigInteger MarketItem::Price() const {
    switch (_type) {
        case MarketUpgrade::Profit: return model->GetCurrentProfitLvUpCost(curRoomIndex);
        case MarketUpgrade::Capacity: return model->GetCurrentCapacityLvUpCost(curRoomIndex);
        case MarketUpgrade::Efficiency: return model->GetCurrentEfficiencyLvUpCost(curRoomIndex);
        default: return model->GetCurrentQueueLvUpCost(curRoomIndex);
    }
}

void MarketItem::UpdateUI(MarketUpgrade kind, int room, const std::vector<MarketUpgrade>& shakeTypes) {
    UpgradeRowCom& v = View();
    bool isSame = std::exchange(curRoomIndex, room) == room;
    if (!isSame) OnItemChanged();
    _type = kind;
    model = std::make_unique<MarketModel>(Player().GetMarketModel()->GetInfo(), kind, room);
    int level = Level();
    bool isMax = level >= model->GetMaxLevel();
    cost = Price();

    std::string name(EnumName(kind));
    v.TitleTxt->SetText(Localized("MarketPanel_" + name));
    const char* ending = isMax ? "Max" : "";
    v.DescTxt->SetText(Localized("MarketSellPanel_" + name + ending));
    v.BuildIconImg->SetSprite(ImgNameConst::MarketCircleIcon.at(size_t(kind) + 1));
    v.ShowPrice(Wallet::Of(ePropId::Money).picture, StringUtils::GetNumStr(cost));
    v.ShowLevel(level, 1, model->GetMaxLevel(), isSame);
    v.ShowEvolve(false);
    v.ShowMax(isMax);
    v.Next->SetActive(false);
    v.GainTitleTxt->SetText(Localized("MarketSellPanel_Increased"));
    v.GainTitleTxt->Object()->SetActive(!isMax);
    ShowEffect(level);
    Allow(!isMax && Wallet::Of(ePropId::Money).Has(cost), Contains(shakeTypes, kind));
}

// Shows the present value, and what the next level adds.
void MarketItem::ShowEffect(int level) {
    UpgradeRowCom& v = View();
    v.MoneyIcon->SetActive(true);
    BigInteger crate = _type == MarketUpgrade::Profit ? Player().GetCasesPerIncomeByRoomId(curRoomIndex) : BigInteger(0);
    if (crate.Sign() > 0) {  // row for prices, once the factory produces for this line
        v.ValueTxt->SetText(StringUtils::GetNumStr(crate));
        v.GainTxt->SetText(StringUtils::GetNumStr(Player().GetCasesPerIncomeByRoomId(curRoomIndex, 1) - crate));
        return;
    }
    auto process = model->GetFormulaType() == 1 ? NumberUtils::MarketProcessA : model->GetFormulaType() == 2 ? NumberUtils::MarketProcessB : NumberUtils::MarketProcessC;
    float now = process(model->GetInitialValue(), model->GetUpgradeValue(), level), next = process(model->GetInitialValue(), model->GetUpgradeValue(), level + 1);
    bool isCount = _type == MarketUpgrade::Capacity || _type == MarketUpgrade::Queue;
    constexpr float Large = 1000;  // from this value on, factors are shortened, such as ×1.2K
    v.ValueTxt->SetText(!isCount && now >= Large ? "×" + StringUtils::GetNumStr(BigInteger(double(now))) : FillText(isCount ? "{0:F0}" : "×{0:0.#}", now));
    v.GainTxt->SetText(!isCount && now >= Large ? StringUtils::GetNumStr(BigInteger(double(next - now))) : FillText(isCount ? "{0:F0}" : "{0:F1}", next - now));
    if (isCount) v.ValueImg->SetSprite("Market/ic_capacity");
}

bool MarketItem::OnClickLvUpBtn() {
    int level = Level();
    if (level >= model->GetMaxLevel()) return false;
    BigInteger price = cost;
    MarketModel& market = *model;
    switch (_type) {
        case MarketUpgrade::Profit: market.SetProfitLv(curRoomIndex, level + 1); break;
        case MarketUpgrade::Capacity: market.SetCapacityLv(curRoomIndex, level + 1); break;
        case MarketUpgrade::Efficiency: market.SetEfficiencyLv(curRoomIndex, level + 1); break;
        default: market.SetQueueLv(curRoomIndex, level + 1);
    }
    Tweens::CompleteAll(View().MoneyIcon.Get());
    Tweens::Punch(View().MoneyIcon.Get(), Tweens::Punched::Scale, {0.15f, 0.15f, 0}, 0.25f, 4);
    Wallet::Of(ePropId::Money).Pay(price);
    return true;
}

// ---------------------------------------------------------------- the panel
class MarketSellPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> NameTxt{this, "MainBg/Top/Name"};
    Part<Text> PriceTipTxt{this, "MainBg/Top/Infos/Price/Label"};
    Part<Text> DescTxt{this, "MainBg/Top/Infos/Price/Right/Desc"};
    Part<Text> TimeTipTxt{this, "MainBg/Top/Infos/Efficiency/Label"};
    Part<Text> TimesTxt{this, "MainBg/Top/Infos/Efficiency/Right/Times"};
    Part<GameObject> MarketItem1{this, "MainBg/Bottom/Content/MarketItem1"};
    Part<GameObject> MarketItem2{this, "MainBg/Bottom/Content/MarketItem2"};
    Part<GameObject> ManagerCard{this, "MainBg/Top/ManagerNode/ManagerNode"};
};
FIELDS_OF(MarketSellPanelCom, PanelView)
PANEL(MarketSellPanel)
PANEL_SAMPLE(MarketSellPanel)

MarketSellPanel::MarketSellPanel() = default;
MarketSellPanel::~MarketSellPanel() = default;

void MarketSellPanel::AddMarketSell(int roomIndex, const std::vector<MarketUpgrade>& types) {
    auto* panel = Mgr::uiMgr()->Add<MarketSellPanel>();
    if (!panel) return;
    panel->GoTo(roomIndex, true);
    panel->UpdateUI(types);
}
int MarketSellPanel::RoomWithSpace() {
    for (int room = 0; room < MarketModel::LineCount(); ++room) {
        MarketModel shelves(Player().GetMarketModel()->GetInfo(), MarketUpgrade::Capacity, room);
        if (shelves.GetCapacityLv(room) < shelves.GetMaxLevel()) return room;
    }
    return 0;
}
void MarketSellPanel::ShowSample() { AddMarketSell(0); }

void MarketSellPanel::Init() {
    WorldSheet::Init();
    m_panel = View<MarketSellPanelCom>();
    m_item1 = std::make_unique<MarketItem>(*m_panel->MarketItem1);
    m_item2 = std::make_unique<MarketItem>(*m_panel->MarketItem2);
    m_node = std::make_unique<ManagerNode>(m_panel->ManagerCard.Get());
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnRefreshManagerNodeUI, Events::OnRefreshMgrCard}) Listen(news, {this, &MarketSellPanel::Refresh});
    ShowArrows(MarketModel::LineCount() > 1);
}

void MarketSellPanel::GoTo(int room, bool forward) {
    LookAt(Service<IWorlds>().MarketSellPlace(room, forward));
    roomIndex = std::clamp(room, 0, MarketModel::LineCount() - 1);
}

void MarketSellPanel::Step(bool toRight) {
    std::vector<Vector3> lines;  // from this one on
    for (int i = 0; i < MarketModel::LineCount(); ++i) {
        int line = (roomIndex + i) % MarketModel::LineCount();
        lines.push_back(Service<IWorlds>().MarketSellPlace(line, true));
    }
    GoTo((roomIndex + int(NextOnScreen(lines, toRight))) % MarketModel::LineCount(), toRight);
    UpdateUI({});
}

void MarketSellPanel::Refresh() {
    if (roomIndex >= 0 && !IsLeaving()) UpdateUI({});
}

void MarketSellPanel::UpdateUI(const std::vector<MarketUpgrade>& types) {
    MarketSellPanelCom& view = *m_panel;
    m_item1->UpdateUI(MarketUpgrade::Profit, roomIndex, types);
    m_item2->UpdateUI(MarketUpgrade::Capacity, roomIndex, types);
    view.NameTxt->SetText(fmt::format("{} {:02}", Localized("MarketSellPanel_Title"), roomIndex + 1));
    view.PriceTipTxt->SetText(AsLabel(Localized("MarketSellPanel_PricePerCase")));
    view.TimeTipTxt->SetText(AsLabel(Localized("MarketSellPanel_SaleTime")));
    view.TimesTxt->SetText(TimeUtils::InUnits(FillText("{0:F1}", Player().GetMarketSellTimeByManager(roomIndex)), TimeUtils::Unit::Second));
    view.DescTxt->SetText(StringUtils::GetNumStr(Player().GetCasesPerIncomeByRoomId(roomIndex)));
    m_node->MachinePanelShow(Player().GetManagerAt(eManagerType::MarketSelling, roomIndex), false);
}
