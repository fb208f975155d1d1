#include "ui/pieces/ManagerNode.h"

#include "data/tables/Const.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/ManagerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/PropItem2.h"
#include "ui/pieces/TipPanel.h"
#include "ui/pieces/Wallet.h"

FIELDS_OF(ManagerNodeCom, PanelView)

void ManagerNodeCom::Awake() {
    PanelView::Awake();
    BindIf(SkillInfo, "ManagerIcon/SkillInfo");
}

void ManagerNode::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<ManagerNodeCom>();
}

// ---------------------------------------------------------------- shared parts
void ManagerNode::ShowCard(ManagerModel& manager, bool isUnlocked) {
    ManagerNodeCom& v = *m_panel;
    std::string rarity = manager.GetStarStr();
    v.Name->SetText(manager.GetName());
    v.ManagerNodeImg->SetSprite(fmt::format("ManagerAtlas/card_{}_01", rarity));
    v.ManagerIconImg->SetSprite(isUnlocked ? fmt::format("ManagerAtlas/card_{}_02", rarity) : "ManagerAtlas/card_grey");
    v.Manager->SetSprite(manager.GetCard());
    v.Manager->SetEffect(isUnlocked ? Graphic::Effect::Normal : Graphic::Effect::Grey);
    v.CardImg->SetSprite("ManagerTC/ic_card_" + rarity);
    bool hasLevel = manager.GetLv() > 0;
    v.LevelImg->SetSprite("ui/level_" + (hasLevel ? rarity : "grey"));
    v.LevelTextTxt->SetText(std::to_string(manager.GetLv()));
    if (Color ink; Style::FindColor(rarity == "yellow" ? "brown" : "card", ink)) v.LevelTextTxt->SetColor(ink);
    v.LevelTextTxt->Object()->SetActive(hasLevel);
    v.LevelLock->Object()->SetActive(!hasLevel);
    v.RedPoint->SetActive(manager.CanUpgrade() && Service<ITutorials>().HasFinishShopTutorial());
}

void ManagerNode::ShowCards(bool isReward) {
    const ManagerModel& manager = *_managerModel;
    int collected = manager.GetUnusedCardNum(), needed = manager.GetCurrentUpgradeCard();
    const char* pattern = isReward || manager.IsCardEnough() ? "{}/{}" : "<color=#DC0000>{}</color>/{}";
    bool isFull = !isReward && manager.GetLv() >= Const::MANAGER_MAX_LEVEL;
    m_panel->ProgressTxt->SetText(isFull ? "Max" : fmt::format(fmt::runtime(pattern), collected, needed));
}

// ---------------------------------------------------------------- in a list
void ManagerNode::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    _managerModel = param.Is<ManagerModel*>() ? param.Get<ManagerModel*>() : nullptr;
    if (!_managerModel || !m_panel) return;
    ShowCard(*_managerModel, _managerModel->IsUnlocked());
    ShowCards(false);
    ShowFirstSkill();
    canTouch = Service<ITutorials>().HasFinishShopTutorial();
}

static const char* CoinOf(eManagerType type) {
    using enum eManagerType;
    ePropId kind = type == Aquarium         ? ePropId::AquariumMoney
                   : type == LegoLand       ? ePropId::LegoLandMoney
                   : type == Town           ? ePropId::TownMoney
                   : type == RestaurantChef ? ePropId::ConstructionPoints
                   : AppStatic().GameType == GameType::Christmas ? ePropId::ChristmasMoney
                                                                 : ePropId::Money;
    return Wallet::Of(kind).picture;
}

// Does nothing, because no template has the object SkillInfo. A locked card would show the values of the first level.
void ManagerNode::ShowFirstSkill() {
    if (!m_panel->SkillInfo) return;
    const auto& skills = _managerModel->GetSkills();
    auto skill = std::find_if(skills.begin(), skills.end(), [](const SkillModel& s) { return s.Icon() != "-1"; });
    if (skill == skills.end()) return;
    static const std::map<SkillType, const char*> fishing{
        {SkillType::PearlCost, "ManagerTC/ic_skill_node_pearl"},    {SkillType::NetFishLucky, "ManagerTC/ic_skill_node_leaf"},
        {SkillType::NetFishArea, "ManagerTC/ic_skill_node_net"},    {SkillType::NetFishWorkerCount, "ManagerTC/ic_skill_node_net"},
        {SkillType::NetFishUpgrade, "ManagerTC/ic_skill_node_net"},
    };
    GameType world = AppStatic().GameType;
    std::string icon = skill->Icon();
    if (icon.find("outputPlus") != std::string::npos) {
        icon = CoinOf(_managerModel->Type());
    } else if (world == GameType::LegoLand) {
        icon = Wallet::OfWorld(world).picture;
    } else if (world == GameType::NetFish) {
        auto known = fishing.find(skill->SkillType());
        icon = known == fishing.end() ? "" : known->second;
    }
    ShowSkillInfo(true);
    if (!icon.empty()) m_panel->SkillInfo->Child(0)->Get<Image>()->SetSprite(icon);
    m_panel->SkillInfo->Child(2)->Get<Text>()->SetText(skill->GetDesc(skill->Lv() + (_managerModel->IsUnlocked() ? 0 : 1)));
}

void ManagerNode::ShowSkillInfo(bool isShown) {
    if (m_panel && m_panel->SkillInfo) m_panel->SkillInfo->SetActive(isShown);
}

// ---------------------------------------------------------------- alone on a panel
void ManagerNode::MachinePanelShow(ManagerModel* manager, bool isShowAddInfo) {
    _managerModel = manager;
    if (!manager || !m_panel) return;
    canTouch = Service<ITutorials>().HasFinishShopTutorial();
    ShowCard(*manager, manager->IsUnlocked());
    ShowCards(false);
    ShowBonus(isShowAddInfo && manager->IsUnlocked());
    if (auto* button = gameObject()->Get<Button>()) {
        button->OnClick().Clear();
        button->OnClick().Add({this, &ManagerNode::OnClickItem});
    }
}

// The bonus replaces the number of cards.
void ManagerNode::ShowBonus(bool isShown) {
    m_panel->AddInfoBg->SetActive(isShown);
    m_panel->ProgressTxt->Object()->Parent()->SetActive(!isShown);
    if (!isShown) return;
    eManagerType type = _managerModel->Type();
    SkillType skill = type == eManagerType::Town             ? SkillType::TownBuildingIncomePlus
                      : type == eManagerType::RestaurantChef ? SkillType::RestaurantPrice
                                                             : SkillType::Outputplus;
    PropItem2Com* line = m_panel->AddInfo->Get<PropItem2Com>();
    line->IconImg->SetSprite(CoinOf(type));
    line->ItemNumTxt->SetText(fmt::format("×{:g}", _managerModel->GetCurrentLvAdvanced(skill)));
    Layout::Rebuild(*m_panel->AddInfoBg);
}

void ManagerNode::ShowWorkplace(const std::string& picture) {
    m_panel->WorkplaceImg->SetSprite(picture);
    m_panel->WorkplaceImg->Object()->Parent()->SetActive(!picture.empty());
}

// ---------------------------------------------------------------- as a reward
void ManagerNode::ShowView(ManagerModel* manager) {
    _managerModel = manager;
    if (!manager || !m_panel) return;
    canTouch = false;
    ShowCard(*manager, true);
    ShowCards(true);
    m_panel->LevelImg->Object()->Parent()->SetActive(false);
    m_panel->RedPoint->SetActive(false);
    m_panel->AddInfoBg->SetActive(false);
}

// ---------------------------------------------------------------- touches
void ManagerNode::OnClickItem() {
    if (!Service<ITutorials>().HasFinishShopTutorial()) return TipPanel::Show(Localized("MainPanel_OpensWithStar"), TipPanel::ReadingSeconds);
    if (canTouch && _managerModel && OpenDetails && !Mgr::uiMgr()->Get("DetailsPanel")) OpenDetails(*_managerModel);
}

void ManagerNode::ShakeButton() {
    if (gameObject()) Attention::Pulse(gameObject(), 1.1f);
}
