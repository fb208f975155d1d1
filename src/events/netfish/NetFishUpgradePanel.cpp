#include "events/netfish/NetFishUpgradePanel.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "data/tables/ImgNameConst.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Scene.h"
#include "engine/text/FillText.h"
#include "events/netfish/NetFishClicks.h"
#include "events/netfish/NetFishModel.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/UpgradeRow.h"
#include "ui/pieces/Wallet.h"

using Upgrade = NetFishingUpgradeModel::UpgradeType;
static const Wallet& Pearls() { return Wallet::Of(ePropId::NetFishPearl); }

static std::string InSeconds(float seconds) { return TimeUtils::InUnits(fmt::format("{:.0f}", seconds), TimeUtils::Unit::Second); }

// ---------------------------------------------------------------- a row
class NetFishUpgradeItem : public UpgradeRow {
public:
    NetFishUpgradeItem(GameObject& row, NetFishingIncreaseSaveModel& upgrade) : UpgradeRow(row), row_(&row), model(upgrade) {}
    void UpdateView();

private:
    void ShowChange(const char* line, const std::string& label, const std::string& now, const std::string& next);
    void ShowRush();
    bool OnClickLvUpBtn() override;
    void OnClickDisBtn() override { Pearls().GetMore("NetFishUpgradePanel"); }
    Ref<GameObject> row_;
    NetFishingIncreaseSaveModel& model;
};

void NetFishUpgradeItem::UpdateView() {
    UpgradeRowCom& v = View();
    Upgrade type = model.GetUpgradeType();
    std::string name(EnumName(type));
    bool maxLv = model.GetLv() >= model.GetMaxLv(), isTime = type == Upgrade::TimeLimit;
    auto written = [isTime](float value) { return isTime ? InSeconds(value) : fmt::format("×{:g}", value); };
    v.LvTxt->SetText(FillText(Localized("Common_Lv"), model.GetLv()));
    v.TitleTxt->SetText(Localized("NetFishUpgrade_" + name));
    v.BuildIconImg->SetSprite(ImgNameConst::NetFishUpgradeItemIcon[size_t(type)]);
    ShowChange("Effect", Localized("NetFishUpgradeItem_" + name), written(model.GetValue()), maxLv ? "" : written(model.GetNextValue()));
    if (isTime) ShowRush();
    v.ShowPrice(Pearls().picture, StringUtils::GetNumStr(model.GetPrice()));
    v.ShowMax(maxLv);
    Allow(model.CanUpgrade(), false);
}

void NetFishUpgradeItem::ShowChange(const char* line, const std::string& label, const std::string& now, const std::string& next) {
    GameObject* texts = Need<GameObject>(row_.Get(), std::string("Layout/Center/") + line);
    texts->SetActive(true);
    Need<Text>(texts, "Label")->SetText(now.empty() ? label : AsLabel(label));
    Need<Text>(texts, "Now")->SetText(now);
    Need<Text>(texts, "Next")->SetText(next);
    for (const char* part : {"Next", "Becomes"}) Need<GameObject>(texts, part)->SetActive(!next.empty());
}

// Shows the length of the rush at a round's end, or that level 25 unlocks it.
void NetFishUpgradeItem::ShowRush() {
    constexpr int FromLevel = 25;
    if (model.GetLv() < FromLevel) return ShowChange("Rush", FillText(Localized("NetFishUpgrade_RewardTime"), FromLevel), "", "");
    float now = model.GetRewardTime(), next = model.GetNextRewardTime();
    ShowChange("Rush", Localized("NetFishUpgradeItem_RewardTime"), InSeconds(now), next > now ? InSeconds(next) : "");
}

bool NetFishUpgradeItem::OnClickLvUpBtn() {
    if (!model.CanUpgrade()) return false;
    int price = model.GetPrice();
    model.SetLv(model.GetLv() + 1);
    Pearls().Pay(price);
    return true;
}

// ---------------------------------------------------------------- the panel
class NetFishUpgradePanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> Items{this, "Root/Items"};
    Part<GameObject> managerNodeGos{this, "Root/Managers"};
};
FIELDS_OF(NetFishUpgradePanelCom, PanelView)
PANEL(NetFishUpgradePanel)

NetFishUpgradePanel::NetFishUpgradePanel() = default;
NetFishUpgradePanel::~NetFishUpgradePanel() = default;

void NetFishUpgradePanel::Init() {
    WorldSheet::Init();
    m_panel = View<NetFishUpgradePanelCom>();
    const auto& upgrades = NetFishModel::Inst().GetIncreaseSaveModels();
    auto rows = m_panel->Items->Children(), cards = m_panel->managerNodeGos->Children();
    for (size_t i = 0; i < upgrades.size(); ++i) rows_.push_back(std::make_unique<NetFishUpgradeItem>(*rows.at(i), *upgrades[i]));
    for (GameObject* card : cards) _managerNodes.push_back(std::make_unique<ManagerNode>(card));
    UpdateView();
    UpdateManager();
    Listen(Events::OnUpdateUI, {this, &NetFishUpgradePanel::UpdateView});
    Listen(Events::OnManagerLvChange, {this, &NetFishUpgradePanel::UpdateManager});
    const Vector3 below(-1.8f, 0, -1.8f);  // offset from the crab to the point that the camera looks at
    if (auto* crab = Scenes::FindFirst<NetFishUpgradeClickCom>()) LookAt(crab->Object()->Position(), below);
}

void NetFishUpgradePanel::UpdateView() {
    for (const auto& row : rows_) row->UpdateView();
}

// Update the rows, too, because one of the managers changes their prices.
void NetFishUpgradePanel::UpdateManager() {
    std::vector<ManagerModel*> managers = DataStatic::player()->GetManagerByGameType(GameType::NetFish);
    for (size_t i = 0; i < _managerNodes.size(); ++i) {
        _managerNodes[i]->gameObject()->SetActive(i < managers.size());
        if (i < managers.size()) _managerNodes[i]->MachinePanelShow(managers[i], false);
    }
    UpdateView();
}
