#include "shop/chests/ChestRewardPanel.h"

#include "data/records/PropInfo.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/Movers.h"
#include "models/ChestKinds.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/TaskRewardItemCom.h"

class ChestRewardPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> ClaimBtn{this, "root/ClaimBtn"};
    Part<ScrollView> RewardSRct{this, "root/Reward"};
    Part<GameObject> content{this, "root/Reward/content"};
    Part<GameObject> Row{this, "root/Reward/content/Row"};
};
FIELDS_OF(ChestRewardPanelCom, PanelView)
PANEL(ChestRewardPanel)
PANEL_SAMPLE(ChestRewardPanel)

void ChestRewardPanel::OpenChestReward(const std::vector<ChestReward>& chests, Callback<void()> act) {
    auto* panel = Mgr::uiMgr()->Add<ChestRewardPanel>();
    if (!panel) return act();
    panel->_callBack = std::move(act);
    panel->InitData(chests);
}

// When the panel closes, the pack's managers' cards fly to the managers' button.
void ChestRewardPanel::OpenGoods(std::vector<PropInfo> goods) {
    std::erase_if(goods, [](const PropInfo& prop) { return ChestOf(prop.PropId).has_value(); });
    auto* panel = goods.empty() ? nullptr : Mgr::uiMgr()->Add<ChestRewardPanel>();
    if (!panel) return;
    bool hasCards = std::any_of(goods.begin(), goods.end(), [](const PropInfo& prop) { return prop.PropId == int(ePropId::ManagerSoul); });
    if (hasCards) panel->_callBack = {NoOwner, [] { EvtDispatcher::Trigger(Events::OnGetManagerCards); }};
    panel->Fill(goods);
}

void ChestRewardPanel::ShowSample() {
    ChestReward chest;
    chest.Money = 1200000;
    chest.Star = 45;
    for (ManagerModel* manager : DataStatic::player()->GetAllManager())
        if (chest.RewardManager.size() < 10) chest.RewardManager.push_back({manager->GetId(), 2});
    OpenChestReward({chest});
}

void ChestRewardPanel::Init() {
    m_panel = View<ChestRewardPanelCom>();
    m_panel->ClaimBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ChestRewardPanel>(); }});
    Listen(Events::OnChestRewardAdd, {this, &ChestRewardPanel::OnChestRewardAdd});
    Listen(Events::OnChestRewardLoaded, {this, &ChestRewardPanel::LetScroll});
}

// Prevents scrolling until 13 cells, or all of them, have appeared.
void ChestRewardPanel::NotifyPerCell() {
    _addRewardIndex = 0;
    m_panel->RewardSRct->SetEnabled(false);
    for (const Ref<GameObject>& cell : cells_) {
        Events news = cell == cells_.back() ? Events::OnChestRewardLoaded : Events::OnChestRewardAdd;
        Need<PopsIn>(cell.Get())->OnArrived().Add({cell.Get(), [news] { EvtDispatcher::Trigger(news); }});
    }
}
void ChestRewardPanel::OnChestRewardAdd() {
    constexpr int Enough = 13;
    if (++_addRewardIndex >= Enough) LetScroll();
}
void ChestRewardPanel::LetScroll() { m_panel->RewardSRct->SetEnabled(true); }

void ChestRewardPanel::Close() {
    Callback<void()> act = std::exchange(_callBack, {});
    bool hasPieces = std::ranges::count(winnings_, ePropId::TownBuildingDebris, &Winnings::Kind) > 0;
    FlyAway();
    UIObject::Close();
    if (hasPieces) EvtDispatcher::Trigger(Events::OnGetTownBuildCards);
    act();
}

// Everything except pieces of buildings flies from its cell to its counter, if there is one. Pieces have their own animation.
void ChestRewardPanel::FlyAway() {
    for (size_t i = 0; i < std::min(cells_.size(), winnings_.size()); ++i)
        if (winnings_[i].Kind() != ePropId::TownBuildingDebris && cells_[i]) FlightTarget::FlyToCounter(std::move(winnings_[i]), cells_[i]->Position(), 10);
    winnings_.clear();
}

// Each manager gets one cell with the sum of their cards, and the rarest managers come first. In the aquarium and the theme park, the stars
// in ChestReward::Star aren't shown.
void ChestRewardPanel::InitData(const std::vector<ChestReward>& chests) {
    BigInteger money;
    int stars = 0;
    std::vector<PropInfo> cards, extra;
    for (const ChestReward& chest : chests) {
        money = money + chest.Money;
        stars += chest.Star;
        extra.insert(extra.end(), chest.extra.begin(), chest.extra.end());
        for (const auto& [manager, count] : chest.RewardManager) {
            auto known = std::find_if(cards.begin(), cards.end(), [id = manager](const PropInfo& prop) { return prop.GetExtNum() == id; });
            if (known == cards.end()) cards.push_back(PropInfo::GetNew(int(ePropId::ManagerSoul), count, manager));
            else known->PropNum += count;
        }
    }
    auto rarity = [](const PropInfo& prop) { return DataStatic::player()->GetManagerById(prop.GetExtNum())->GetStar(); };
    std::stable_sort(cards.begin(), cards.end(), [&](const PropInfo& a, const PropInfo& b) { return rarity(a) > rarity(b); });
    std::stable_sort(extra.begin(), extra.end(), [](const PropInfo& a, const PropInfo& b) { return a.GetExtNum() > b.GetExtNum(); });
    std::vector<PropInfo> rows;
    GameType world = AppStatic().GameType;
    if (world == GameType::Aquarium || world == GameType::LegoLand) stars = 0;
    if (money > 0) rows.push_back(PropInfo::GetNew(int(ePropId::Money), money));
    if (stars > 0) rows.push_back(PropInfo::GetNew(int(ePropId::Star), stars));
    rows.insert(rows.end(), cards.begin(), cards.end());
    rows.insert(rows.end(), extra.begin(), extra.end());
    Fill(rows);
}

// With few rows, leaves a third of the free height above them, so that they aren't at the edge of an empty page.
void ChestRewardPanel::Fill(const std::vector<PropInfo>& rows) {
    TaskRewardItemCom::Fill(*m_panel->content, *m_panel->Row, rows, cells_);
    NotifyPerCell();
    winnings_.clear();
    for (const PropInfo& prop : rows) winnings_.push_back(Winnings::TakeFromTopBar(ePropId(prop.PropId), prop.GetBigPropNum()));
    Grid* grid = Need<Grid>(m_panel->content.Get());
    float height = float((int(rows.size()) + grid->Columns() - 1) / grid->Columns()) * (grid->Cell().y + grid->Gaps().y);
    float room = m_panel->content->Parent()->MakeRect()->Size().y - height;
    grid->SetPadding({16, std::max(room / 3, 22.0f), 16, 0});
}
