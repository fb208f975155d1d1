#include "ui/management/ManagerPanel.h"

#include "core/Events.h"
#include "data/records/SaveStatic.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "ui/management/ManagerMuster.h"
#include "ui/pieces/OpenShop.h"

class ManagerPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> HireBtn{this, "Root/HireBtn"};
    Part<UIToggleCom> switchButton{this, "Root/Owned/Switch"};
    Part<GameObject> Shore{this, "Root/Shore"};
    Part<GameObject> Foot{this, "Root/Foot"};
    Part<UGUIListAdapter> LeftCont{this, "Root/List/Content"};
    Part<Text> NobodyTxt{this, "Root/NobodyTxt"};
};
FIELDS_OF(ManagerPanelCom, PanelView)
PANEL(ManagerPanel)

namespace {
using Managers = std::vector<ManagerModel*>;
using M = eManagerType;

// ---------------------------------------------------------------- managers of the current chapter
// The first chapter has only two ships, and two machines in each of its two lines.
bool IsInFactory(ManagerModel& manager) {
    int post = manager.GetPositionId();
    bool isFirst = Player().GetCurrentChapterUseIndex() == 0;
    switch (manager.Type()) {
        case M::Machiem: return Player().GetMachineByManager(&manager) && (!isFirst || (post % 100 <= 2 && post % 10000 <= 200));
        case M::Ship: return Player().GetWharfByManager(&manager) && (!isFirst || post <= 2);
        case M::Carry:
        case M::Trans:
        case M::OrderCash:
        case M::OrderStar:
        case M::OrderCd: return true;
        case M::SailingCaptain:
        case M::SailingTerminator: return Service<ITutorials>().HasFinishOpenSailingAdventureTutorial();
        default: return false;
    }
}

void AddSellers(Managers& all) {
    int last = KindsPerRoom * std::max(Player().GetCurrentChapterUseIndex(), 1);
    for (ManagerModel* seller : Player().GetManagersByType(M::Selling)) {
        WharfModel* wharf = Player().GetWharfByManager(seller);
        if (seller->GetPositionId() <= last && (!wharf || wharf->IsUnlock())) all.push_back(seller);
    }
}

void AddAt(Managers& all, M type, int place) {
    if (ManagerModel* manager = Player().GetManagerAt(type, place)) all.push_back(manager);
}

void AddTown(Managers& all) {
    int chapter = Player().GetCurrentChapterUseIndex();
    if (chapter < 1) return;
    if (Player().GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock) {
        AddAt(all, M::MarketCarry, 0);
        for (int i = 0; i < MarketModel::LineCount(); ++i) AddAt(all, M::MarketSelling, i);
    }
    RestaurantModel& restaurant = *Player().GetRestaurantModel();
    if (restaurant.GetBuildProgress() != BuildProgress::Unlock) return;
    const auto& benches = restaurant.GetAllBenchModel();
    for (size_t i = 0; i < benches.size(); ++i)
        if (benches[i]->GetBuildProgress() == BuildProgress::Unlock) AddAt(all, M::RestaurantChef, int(i));
    AddAt(all, M::RestaurantWaiter, 0);
    AddAt(all, M::RestaurantCarry, 0);
}

// Chests contain cards of some managers before their workplace is built. Adds those who are hired, or whose cards the player has.
void AddDrawn(Managers& all) {
    for (ManagerModel* manager : Player().GetAllManager()) {
        bool hasCards = manager->IsUnlocked() || manager->GetUnusedCardNum() > 0;
        if (hasCards && Player().CanDrawnCards(manager) && std::ranges::find(all, manager) == all.end()) all.push_back(manager);
    }
}

Managers OfWorld(GameType world) {
    if (world != GameType::Normal) return Player().GetManagerByGameType(world);
    Managers all = Player().GetAllManager();
    std::erase_if(all, [](ManagerModel* manager) { return !IsInFactory(*manager); });
    AddSellers(all);
    AddTown(all);
    AddDrawn(all);
    return all;
}

std::vector<ManagerMusterModel> ByRarity(const Managers& all) {
    std::map<int, ManagerMusterModel::List> groups;
    for (ManagerModel* manager : all) {
        auto& group = groups[manager->GetStar()];
        if (!group) group = std::make_shared<Managers>();
        group->push_back(manager);
    }
    std::vector<ManagerMusterModel> sorted;
    for (auto& [rarity, group] : groups) sorted.emplace_back(group);
    return sorted;
}
}  // namespace

void ManagerPanel::Init() {
    AppStatic().IsOpenManagerPanel = true;
    m_panel = View<ManagerPanelCom>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ManagerPanel>(); }});
    m_panel->HireBtn->OnClick().Add({this, &ManagerPanel::Hire});
    m_panel->LeftCont->SetItemType<ManagerMuster>();
    m_panel->switchButton->SetEnable(!SaveStatic::GetManagerOnlyShowOwned(), true);
    m_panel->switchButton->toggleCallback = {this, [this](bool isOn) {
                                                 SaveStatic::SetManagerOnlyShowOwned(!isOn);
                                                 RefreshView();
                                             }};
    Listen(Events::OnRefreshMgrCard, {this, &ManagerPanel::RefreshView});
    RefreshView();
}

void ManagerPanel::RefreshView() {
    m_panel->LeftCont->SetData(ByRarity(OfWorld(AppStatic().GameType)));
    const auto& groups = m_panel->LeftCont->GetAllItems();
    m_panel->NobodyTxt->Object()->SetActive(std::none_of(groups.begin(), groups.end(), [](const auto& g) { return g.second->gameObject()->ActiveSelf(); }));
    // A short list ends with a picture of the shore, a long one fades out.
    GameObject* list = m_panel->LeftCont->Object();
    Layout::Rebuild(*list);
    bool isLong = list->Rect()->Size().y > list->Parent()->Rect()->Size().y;
    m_panel->Foot->SetActive(isLong);
    m_panel->Shore->SetActive(!isLong);
}

// Opens the shop at the chest with cards of this world's managers.
void ManagerPanel::Hire() {
    auto open = [this](const char* chest, const char* source) { OpenShop(chest, GetPanelName() + source); };
    switch (AppStatic().GameType) {
        case GameType::Normal: return open("RareChest", "RareChest");
        case GameType::Town: return open("ShopkeeperChest", "TownChest");
        case GameType::Aquarium: return open("GoldBarrel", "AquariumBarrel");
        case GameType::Christmas: return open("FreeGift", "ChristmasChest");
        case GameType::LegoLand: return open("EpicCardPack", "LegoLandCardPack");
        case GameType::NetFish: return open("NetEpicChest", "NetFishRareChest");
    }
}

void ManagerPanel::Close() {
    AppStatic().IsOpenManagerPanel = false;
    UIObject::Close();
}
