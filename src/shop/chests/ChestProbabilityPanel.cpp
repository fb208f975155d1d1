#include "shop/chests/ChestProbabilityPanel.h"

#include "core/Events.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "shop/ShopCells.h"
#include "shop/ShopModel.h"
#include "shop/VideoOffer.h"
#include "shop/chests/ChestContents.h"
#include "ui/pieces/Wallet.h"

PANEL(ChestProbabilityPanel)
PANEL_SAMPLE(ChestProbabilityPanel)

// ---------------------------------------------------------------- odds
// In the aquarium, the theme park and the lagoon, each draw from a chest gives either cards or something else: crystals, batteries or
// stars. The first row shows the odds of the crystals, batteries or stars, and the second row the odds of cards.
std::vector<ChestOdds> ChestOdds::Of(ChestType type) {
    using C = ChestType;
    struct Look {
        const char *picture, *name;
    };
    static constexpr Look cards[] = {{"ManagerTC/ic_card_blue", "Common_Blue"}, {"ManagerTC/ic_card_purple", "Common_Purple"}, {"ManagerTC/ic_card_yellow", "Common_Yellow"}},
                          pieces[] = {{"TownAtlas/ic_puzzle_yellow", "Common_Blue"}, {"TownAtlas/ic_puzzle_purple", "Common_Purple"}},
                          stars{"Common/ic_star", "ShopPanel_STAR"},
                          anyCard{"ManagerTC/ic_card_purple", "TownManagerCard"};  // managers of all rarities share one row
    std::span<const int> percent = ChestReward::Odds(type);
    auto odds = [&](const Look& look, size_t at) { return ChestOdds{look.picture, Localized(look.name), percent[at]}; };
    if (auto other = ChestReward::InsteadOfCards(type)) {
        if (*other == ePropId::Star) return {odds(stars, 1), odds(cards[1], 0)};
        return {{Wallet::Of(*other).picture, Localized(fmt::format("ShopPanel_{}", EnumName(*other))), percent[1]}, odds(anyCard, 0)};
    }
    std::vector<ChestOdds> rows;
    for (size_t i = 0; i < percent.size(); ++i) rows.push_back(odds(type == C::ShopPanel_BUILDINGCHEST ? pieces[i] : cards[i], i));
    return rows;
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

// ---------------------------------------------------------------- panel
void ChestProbabilityPanel::OpenPanel(ChestType type, int itemId) {
    if (ChestReward::Odds(type).empty()) return;
    if (auto* panel = Mgr::uiMgr()->Add<ChestProbabilityPanel>()) panel->InitView(type, itemId);
}
void ChestProbabilityPanel::ShowSample() { OpenPanel(ChestType::ShopPanel_EPICCHEST, 3); }

void ChestProbabilityPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    for (const char* path : {"CloseArea", "Bg/CloseBtn"}) Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<ChestProbabilityPanel>(); }});
    Need<UGUIListAdapter>(m_go(), "Bg/Content")->SetItemType<ChestProbabilityInfo>();
    Need<UGUIListAdapter>(m_go(), "Bg/Price")->SetItemType<ChestItem>();
    // Close, for example after the chest was bought or when a new day begins.
    Listen(Events::RefreshShopPanel, {this, [] { Mgr::uiMgr()->Close<ChestProbabilityPanel>(); }});
}

// A line about the contents: the number of cards, or the most cards that the chest can hold. For the building chest: the most buildings
// that can get pieces.
static std::string ContentsText(ChestType type, size_t kinds) {
    if (type == ChestType::ShopPanel_BUILDINGCHEST) return FillText(Localized("ChapterGiftUnlockBuildingTip"), 2);
    return FillText(Localized(kinds == 3 ? "ShopPanel_ChestGuaranteed" : "ShopPanel_AquariumChestGuaranteed"), Const::ChestCardNum[size_t(type)]);
}

void ChestProbabilityPanel::InitView(ChestType type, int itemId) {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoById(itemId);
    if (!item) return CloseSelf();
    std::vector<ChestOdds> odds = ChestOdds::Of(type);
    Need<Text>(m_go(), "Bg/Title")->SetText(item->GetLocalizationName());
    Need<Text>(m_go(), "Bg/Desc")->SetText(ContentsText(type, odds.size()));
    constexpr float Height = 360, RowHeight = 100;
    Need<GameObject>(m_go(), "Bg")->MakeRect()->SetHeight(Height + RowHeight * float(odds.size()));
    Need<UGUIListAdapter>(m_go(), "Bg/Content")->SetData(odds);
    Need<UGUIListAdapter>(m_go(), "Bg/Price")->SetData(ShopRows{item});
    Need<Button>(m_go(), "Bg/Price/Row1/Tips")->SetInteractable(false);
    // If the player has too few gems, the button is disabled, and a tap on it scrolls the shop to the packs of gems. Close this panel then,
    // because it covers the shop.
    Need<Button>(m_go(), "Bg/Price/Row1/GetBtn")->OnDisabledTap().Add({this, [] { Mgr::uiMgr()->Close<ChestProbabilityPanel>(); }});
    Need<GameObject>(m_go(), "Bg/Price/Row1/Tips/Info")->SetActive(false);
    constexpr Color Red{1, 0.58f, 0.5f, 1};
    auto offer = VideoOffer::Of(*item);
    // After the last video of the day, the button shows "5/5" in red. The colour never has to change back, because the panel closes when a
    // new day begins.
    if (offer && !offer->IsLeft()) Need<Text>(m_go(), "Bg/Price/Row1/RewardBtn/Face/Title")->SetColor(Red);
}
