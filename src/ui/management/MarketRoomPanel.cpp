#include "ui/management/MarketRoomPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/UpgradeRow.h"
#include "ui/pieces/Wallet.h"

// ---------------------------------------------------------------- a row
class MarketRoomItem : public UpgradeRow {
public:
    explicit MarketRoomItem(GameObject& row) : UpgradeRow(row) {}
    void UpdateUI(MarketRoomType type, MarketRoomModel& house, const std::vector<MarketRoomType>& shakeTypes);

private:
    void ShowChange(bool isMax);
    bool OnClickLvUpBtn() override;
    MarketRoomType _type = MarketRoomType::Count;
    Ref<MarketRoomModel> _marketRoomModel;
    BigInteger cost;
};

void MarketRoomItem::UpdateUI(MarketRoomType type, MarketRoomModel& house, const std::vector<MarketRoomType>& shakeTypes) {
    UpgradeRowCom& v = View();
    bool isSame = _marketRoomModel == &house, isDemand = type == MarketRoomType::Count;
    if (!isSame) OnItemChanged();
    _type = type;
    _marketRoomModel = &house;
    int level = isDemand ? house.GetCurrentBuyNumLv() : house.GetCurrentRefreshTimeLv(), most = isDemand ? house.GetBuyNumMaxLv() : house.GetRefreshTimeMaxLv();
    int jump = isDemand ? most + 1 : house.GetHyperHouseLv();
    bool isMax = level >= most, isJumpNext = !isMax && level + 1 == jump;
    if (isJumpNext) PauseBeforeJump(jump);
    cost = isDemand ? house.GetCurrentBuyNumCost() : house.GetCurrentRefreshTimeCost();

    v.TitleTxt->SetText(Localized(isDemand ? "MarketRoomPanel_Demand" : "MarketRoomPanel_Interval"));
    v.DescTxt->SetText(Localized(isDemand ? "MarketRoomPanel_DemandSubTitle" : "MarketRoomPanel_IntervalSubTitle"));
    v.BuildIconImg->SetSprite(isDemand ? "MarketRoom/Count" : "MarketRoom/Time");
    v.ShowPrice(Wallet::Coins().picture, StringUtils::GetNumStr(cost));
    v.ShowLevel(level, level >= jump ? jump : 1, level >= jump ? most : std::min(jump, most), isSame);
    v.ShowEvolve(isJumpNext);
    v.ShowMax(isMax);
    ShowChange(isMax);
    Allow(!isMax && Wallet::Coins().Has(cost), Contains(shakeTypes, type));
}

// Shows the present and the next value, or at the highest level only the present one.
void MarketRoomItem::ShowChange(bool isMax) {
    UpgradeRowCom& v = View();
    MarketRoomModel& house = *_marketRoomModel;
    bool isDemand = _type == MarketRoomType::Count;
    Text &now = isDemand ? *v.AddTxt : *v.ReduceTxt, &next = isDemand ? *v.AddNextTxt : *v.ReduceNextTxt;
    for (GameObject* part : {v.NextLvTxt->Object(), v.NextImg->Object()}) part->SetActive(false);
    v.Next->SetActive(isMax);
    now.Object()->SetActive(!isMax);
    // Customers of the market buy at most GetCurrentBuyNum() - 1 crates at a time.
    auto told = [&](int demand, int interval) { return FillText(Localized(isDemand ? "MarketRoomPanel_DemandDes" : "MarketRoomPanel_IntervalDes"), isDemand ? demand - 1 : interval); };
    (isMax ? *v.NextTxt : now).SetText(told(house.GetCurrentBuyNum(), house.GetCurrentRefreshTime()));
    if (!isMax) next.SetText(told(house.GetNextBuyNum(), house.GetNextRefreshTime()));
}

bool MarketRoomItem::OnClickLvUpBtn() {
    if (!_marketRoomModel) return false;
    MarketRoomModel& house = *_marketRoomModel;
    BigInteger price = cost;
    if (_type == MarketRoomType::Time) {
        if (house.GetCurrentRefreshTimeLv() >= house.GetRefreshTimeMaxLv()) return false;
        house.SetRefreshTimeLv(house.GetCurrentRefreshTimeLv() + 1);
    } else {
        if (house.GetCurrentBuyNumLv() >= house.GetBuyNumMaxLv()) return false;
        house.SetBuyNumLv(house.GetCurrentBuyNumLv() + 1);
    }
    Wallet::Coins().Pay(price);
    return true;
}

// ---------------------------------------------------------------- the panel
class MarketRoomPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> NameTxt{this, "MainBg/Tittle"};
    Part<GameObject> MarketRoomItem1{this, "MainBg/Bottom/Content/MarketRoomItem"};
    Part<GameObject> MarketRoomItem2{this, "MainBg/Bottom/Content/MarketRoomItem1"};
};
FIELDS_OF(MarketRoomPanelCom, PanelView)
PANEL(MarketRoomPanel)
PANEL_SAMPLE(MarketRoomPanel)

MarketRoomPanel::MarketRoomPanel() = default;
MarketRoomPanel::~MarketRoomPanel() = default;

void MarketRoomPanel::AddMarketRoom(Finder& finder, const std::vector<MarketRoomType>& types) {
    if (auto* panel = Mgr::uiMgr()->Add<MarketRoomPanel>()) panel->ShowHouse(finder, types);
}
void MarketRoomPanel::ShowSample() {
    const auto& houses = DataStatic::player()->GetMarketModel()->GetRoomModels();
    auto* panel = houses.empty() ? nullptr : Mgr::uiMgr()->Add<MarketRoomPanel>();
    if (panel) panel->Show(*houses[0], {});
}

void MarketRoomPanel::Init() {
    WorldSheet::Init();
    m_panel = View<MarketRoomPanelCom>();
    m_item1 = std::make_unique<MarketRoomItem>(*m_panel->MarketRoomItem1);
    m_item2 = std::make_unique<MarketRoomItem>(*m_panel->MarketRoomItem2);
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(news, {this, &MarketRoomPanel::Refresh});
}

static bool IsBuilt(MarketRoomModel& house) { return house.GetBuildProgress() == BuildProgress::Unlock; }

void MarketRoomPanel::ShowHouse(Finder& finder, const std::vector<MarketRoomType>& types) {
    _finder = &finder;
    LookAt(finder.GetCurrentTarget()->Position());
    Show(*finder.GetData(), types);
}

void MarketRoomPanel::Show(MarketRoomModel& house, const std::vector<MarketRoomType>& types) {
    m_roomModel = &house;
    m_item1->UpdateUI(MarketRoomType::Count, house, types);
    m_item2->UpdateUI(MarketRoomType::Time, house, types);
    m_panel->NameTxt->SetText(house.GetTittleText());
    ShowArrows(NextBuilt(_finder.Get(), true, IsBuilt));
}

void MarketRoomPanel::Refresh() {
    if (m_roomModel && !IsLeaving()) Show(*m_roomModel, {});
}

void MarketRoomPanel::Step(bool toRight) {
    if (Finder* next = NextBuilt(_finder.Get(), toRight, IsBuilt)) ShowHouse(*next, {});
}
