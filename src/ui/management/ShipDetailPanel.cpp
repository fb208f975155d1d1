/*
 * Shows one ship with its manager and two upgrade rows, and lets the player step through the
 * unlocked ships. A finder supplies both the camera's target and the model, and Show() passes them
 * on to Follow() and UpdateUI(). UpdateUI() fills in the panel and both rows, which keep the model
 * and the price for a later tap. The events registered in Init() run UpdateUI() again with the
 * same model, so prices and buttons keep up with the player's money. Init() must have created the
 * rows and the manager's node before any of this.
 */
#include "ui/management/ShipDetailPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "data/tables/Const.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/UpgradeRow.h"

// ---------------------------------------------------------------- a row
class ShipDetailItem : public UpgradeRow {
public:
    explicit ShipDetailItem(GameObject& row) : UpgradeRow(row) {}
    void UpdateItem(IShipDetailPanelModel& model, ItemType type, const std::vector<ItemType>& shakeTypes);

private:
    bool OnClickLvUpBtn() override;
    ItemType m_itemType = ItemType::FishAmount;
    // Null until the first UpdateItem(). A tap before then does nothing.
    Ref<IShipDetailPanelModel> _model;
    // The price on the button, which is also the one handed to the model on a tap. UpdateItem()
    // renews it.
    BigInteger m_cost;
};

// Fills in the row for either upgrade. shakeTypes matters only for this call: a refresh passes an
// empty list, so the button is pointed out only when the panel is opened for it.
void ShipDetailItem::UpdateItem(IShipDetailPanelModel& model, ItemType type, const std::vector<ItemType>& shakeTypes) {
    constexpr int Max = Const::SHIP_MAX_AMOUNT_LEVEL;
    UpgradeRowCom& v = View();
    bool isSame = _model == &model, isCatch = type == ItemType::FishAmount;
    // Another ship has taken over the row, for example after Step(). This also runs the first
    // time, when _model is still null.
    if (!isSame) OnItemChanged();
    _model = &model;
    m_itemType = type;
    // The speed has no jumps in appearance, so its range simply ends at the maximum level.
    int level = isCatch ? model.GetAmountLv() : model.GetSpeedLv(), jump = isCatch ? model.GetNextShipAppearanceJumpLv() : Max;
    // Start of the range that ShowLevel() gets together with jump. For the speed it is 1, for the
    // catch the level of the current appearance. At the maximum level, the catch uses Max - 1
    // instead of asking the model.
    int from = !isCatch ? 1 : level >= Max ? Max - 1 : model.GetCurrentShipAppearanceJumpLv();
    // True if the very next catch upgrade changes the ship's appearance and the model wants a stop
    // before it. With a jump at level 25, this can be true at level 24, but not at 23 or 25.
    bool isJumpNext = isCatch && level < Max && jump == level + 1 && model.NeedJumpBeforeStop();
    if (isJumpNext) PauseBeforeJump(jump);
    m_cost = isCatch ? model.GetAmountLvUpCost() : model.GetSpeedLvUpCost();

    v.TitleTxt->SetText(Localized(isCatch ? "ShipDetailPanel_AmountTittle" : "ShipDetailPanel_SpeedTittle"));
    v.DescTxt->SetText(isCatch ? model.GetAmountItemDesc() : model.GetSpeedItemDesc());
    v.BuildIconImg->SetSprite(isCatch ? "ManagerTC/ic_ship_extranum" : "ManagerTC/ic_data_speed");
    std::string money = model.GetMoneySprite();
    // A model that names no sprite for its currency is paid in coins.
    v.ShowPrice(money.empty() ? "coin" : money, StringUtils::GetNumStr(m_cost));
    v.ShowLevel(level, from, jump, isSame);
    v.ShowEvolve(isJumpNext);
    v.ShowMax(level >= Max);
    v.Next->SetActive(false);
    // The maximum level is checked separately, so that the button stays off there however much
    // money the player has.
    Allow(level < Max && model.EnoughCost(m_cost), Contains(shakeTypes, type));
}

// The model increases the level and pays the price that was shown.
bool ShipDetailItem::OnClickLvUpBtn() {
    if (!_model) return false;
    // A copy, because a refresh during the upgrade would overwrite m_cost.
    BigInteger price = m_cost;
    if (m_itemType == ItemType::Speed) _model->OnSpeedUpgrade(price);
    else _model->OnAmountUpgrade(price);
    return true;
}

// ---------------------------------------------------------------- the panel
class ShipDetailPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> NameTxt{this, "Root/NameTxt"};
    Part<Text> TipsTxt{this, "Root/Catch/TipsTxt"};
    Part<Text> DescTxt{this, "Root/Catch/DescTxt"};
    Part<Text> SpeedTipTxt{this, "Root/Speed/SpeedTipTxt"};
    Part<Text> TimesTxt{this, "Root/Speed/TimesTxt"};
    Part<Image> IconImg{this, "Root/Catch/Tile/IconImg"};
    Part<GameObject> ManagerCard{this, "Root/ManagerNode"};
    Part<GameObject> ShipDetailItem1{this, "Root/ContentLygp/ShipDetailItem1"};
    Part<GameObject> ShipDetailItem2{this, "Root/ContentLygp/ShipDetailItem2"};
};
FIELDS_OF(ShipDetailPanelCom, PanelView)
PANEL(ShipDetailPanel)
PANEL_SAMPLE(ShipDetailPanel)

ShipDetailPanel::ShipDetailPanel() = default;
// Defined here and not in the header, where ShipDetailItem and ManagerNode are only declared:
// unique_ptr needs the complete types to delete them.
ShipDetailPanel::~ShipDetailPanel() = default;

// The model only serves to find its finder. What is shown then comes from the finder, in the same
// way as after Step().
void ShipDetailPanel::OpenPanel(IShipDetailPanelModel& model, const std::vector<ItemType>& types) {
    Finder* finder = model.GetCameraTargetFinder();
    auto* panel = finder ? Mgr::uiMgr()->Add<ShipDetailPanel>() : nullptr;
    if (panel) panel->Show(*finder, types);
}

// Shows the first wharf without a finder, so _targetFinder stays null and the camera isn't told to
// follow anything.
void ShipDetailPanel::ShowSample() {
    auto* panel = Mgr::uiMgr()->Add<ShipDetailPanel>();
    if (panel) panel->UpdateUI(*DataStatic::player()->GetAllWharfModel().at(0), {});
}

void ShipDetailPanel::Init() {
    WorldSheet::Init();
    m_panel = View<ShipDetailPanelCom>();
    m_node = std::make_unique<ManagerNode>(m_panel->ManagerCard.Get());
    m_item1 = std::make_unique<ShipDetailItem>(*m_panel->ShipDetailItem1);
    m_item2 = std::make_unique<ShipDetailItem>(*m_panel->ShipDetailItem2);
    // Comes last, because the handler needs the rows and the node created above.
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnRefreshMgrCard}) Listen(news, {this, &ShipDetailPanel::OnUpdateUI});
}

void ShipDetailPanel::Show(Finder& finder, const std::vector<ItemType>& types) {
    // Set before UpdateUI(), which searches for neighbours starting from this finder.
    _targetFinder = &finder;
    Follow(*finder.GetCurrentTarget());
    UpdateUI(*finder.GetData(), types);
}

void ShipDetailPanel::UpdateUI(IShipDetailPanelModel& model, const std::vector<ItemType>& types) {
    _model = &model;
    ShipDetailPanelCom& view = *m_panel;
    view.NameTxt->SetText(model.GetTittle());
    view.TipsTxt->SetText(AsLabel(Localized("ShipDetailPanel_FishCatch")));
    view.DescTxt->SetText(model.GetDesc());
    view.SpeedTipTxt->SetText(AsLabel(Localized("Common_Speed")));
    view.TimesTxt->SetText(model.GetGenerateTimes());
    view.IconImg->SetSprite(model.GetIconSprite());
    ManagerModel* manager = model.GetManager();
    view.ManagerCard->SetActive(manager);
    // The manager can be null. The card is hidden then, but the node is still told, so that it
    // doesn't keep the previous ship's manager.
    m_node->MachinePanelShow(manager, false);
    m_item1->UpdateItem(model, ItemType::FishAmount, types);
    m_item2->UpdateItem(model, ItemType::Speed, types);
    // Uses the same condition as Step(), so the arrows depend on whether a step to the right would
    // find an unlocked ship.
    ShowArrows(NextBuilt(_targetFinder.Get(), true, [](auto& other) { return other.IsUnlocked(); }));
}

void ShipDetailPanel::OnUpdateUI() {
    // News can arrive before a model is set or while the panel is leaving. It is ignored in both
    // cases.
    if (_model && !IsLeaving()) UpdateUI(*_model, {});
}

void ShipDetailPanel::Step(bool toRight) {
    // If no other unlocked ship is found, the current one stays.
    if (Finder* next = NextBuilt(_targetFinder.Get(), toRight, [](auto& other) { return other.IsUnlocked(); })) Show(*next, {});
}
