#include "shop/chests/ChestRewardPanel.h"

#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "missions/TaskRewardItemCom.h"
#include "models/ChestKinds.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class ChestRewardPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> ClaimBtn;
    Ref<GameObject> content, Row;
    void Awake() override {
        Bind(ClaimBtn, "root/ClaimBtn");
        Bind(content, "root/Reward/content");
        Bind(Row, "root/Reward/content/Row");
    }
};
FIELDS_OF(ChestRewardPanelCom, PanelView)
PANEL(ChestRewardPanel)
PANEL_SAMPLE(ChestRewardPanel)

void ChestRewardPanel::OpenChestReward(const std::vector<ChestReward>& chests) {
    if (auto* panel = Mgr::uiMgr()->Add<ChestRewardPanel>()) panel->InitData(chests);
}

void ChestRewardPanel::OpenGoods(std::vector<PropInfo> goods) {
    std::erase_if(goods, [](const PropInfo& prop) { return ChestOf(prop.PropId).has_value(); });
    auto* panel = goods.empty() ? nullptr : Mgr::uiMgr()->Add<ChestRewardPanel>();
    if (panel) panel->Fill(goods);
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
}

// Cards of one manager are one cell; rare ones stand first.
void ChestRewardPanel::InitData(const std::vector<ChestReward>& chests) {
    BigInteger money;
    int stars = 0;
    std::vector<PropInfo> cards;
    for (const ChestReward& chest : chests) {
        money = money + chest.Money;
        stars += chest.Star;
        for (const auto& [manager, count] : chest.RewardManager) {
            auto known = std::find_if(cards.begin(), cards.end(), [id = manager](const PropInfo& prop) { return prop.GetExtNum() == id; });
            if (known == cards.end()) cards.push_back(PropInfo::GetNew(int(ePropId::ManagerSoul), count, manager));
            else known->PropNum += count;
        }
    }
    auto rarity = [](const PropInfo& prop) { return DataStatic::player()->GetManagerById(prop.GetExtNum())->GetStar(); };
    std::stable_sort(cards.begin(), cards.end(), [&](const PropInfo& a, const PropInfo& b) { return rarity(a) > rarity(b); });
    std::vector<PropInfo> rows;
    if (money > 0) rows.push_back(PropInfo::GetNew(int(ePropId::Money), money));
    if (stars > 0) rows.push_back(PropInfo::GetNew(int(ePropId::Star), stars));
    rows.insert(rows.end(), cards.begin(), cards.end());
    Fill(rows);
}

void ChestRewardPanel::Fill(const std::vector<PropInfo>& rows) { TaskRewardItemCom::Fill(*m_panel->content, *m_panel->Row, rows, cells_); }
