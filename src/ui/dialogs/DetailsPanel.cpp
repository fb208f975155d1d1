#include "ui/dialogs/DetailsPanel.h"

#include "data/tables/Const.h"
#include "engine/tween/Tween.h"
#include "engine/text/FillText.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ISailing.h"
#include "models/interfaces/IWorlds.h"
#include "ui/dialogs/ResourceNotEnoughPanel.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/Wallet.h"
#include "ui/pieces/Workplace.h"

class DetailsPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> MaskBtn{this, "Mask"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> ManagerUseBtn{this, "Root/ManagerUseBtn"};
    Part<Button> LevelUpBtn{this, "Root/LevelUpBtn"};
    Part<Image> TitleBg{this, "Root/Ribbon"};
    Part<Image> MachineCardImg{this, "Root/ManagerUseBtn/MachineCard"};
    Part<Image> CardImg{this, "Root/LevelUpBtn/Experience/CardIcon"};
    Part<Image> costIconImg{this, "Root/LevelUpBtn/Experience/Cost/Icon"};
    Part<Text> TitleTxt{this, "Root/Title"};
    Part<Text> MachineNameTxt{this, "Root/ManagerUseBtn/MachineNameTxt"};
    Part<Text> LevelUpTxt{this, "Root/LevelUpBtn/Title"};
    Part<Text> CardCostTxt{this, "Root/LevelUpBtn/Experience/CardCostTxt"};
    Part<Text> StarCostTxt{this, "Root/LevelUpBtn/Experience/Cost/Num"};
    Part<GameObject> Root{this, "Root"};
    Part<GameObject> ManagerContent{this, "Root/Card/ManagerNode"};
    Part<GameObject> starImg{this, "Root/LevelUpBtn/Experience/Cost"};
    Part<GameObject> Arrow{this, "Root/ManagerUseBtn/Arrow"};
    Part<UGUIListAdapter> SkillContent{this, "Root/SkillContent"};
};
FIELDS_OF(DetailsPanelCom, PanelView)
PANEL(DetailsPanel)
PANEL_SAMPLE(DetailsPanel)
static const bool isKnownToCards = [] {
    ManagerNode::OpenDetails = &DetailsPanel::AddDetailPanel;
    return true;
}();

// ---------------------------------------------------------------- skills
namespace {
struct Skill {  // a copy of what is shown, because the manager may be gone at the next update
    std::string icon, name, now, next, lock;
    SkillModel model;
    int before;  // skill's level before this upgrade; without an upgrade, the present one
};

Skill TextsOf(const SkillModel& skill, int risen) {
    SkillType type = skill.SkillType();
    bool isSwitch = type == SkillType::SellingConveyorSkill || type == SkillType::RestaurantAuto || type == SkillType::TownBuildingIncomeAutoCollect;
    bool isCoins = type == SkillType::Outputplus || type == SkillType::OrderRewardPlus;
    GameType world = AppStatic().GameType;
    bool isEvent = world == GameType::Christmas || world == GameType::Aquarium || world == GameType::LegoLand;
    Skill shown{isCoins && isEvent ? Wallet::OfWorld(world).picture : skill.Icon(), Localized(skill.Name()), "", "", "", skill, skill.Lv() - risen};
    if (skill.Lv() < skill.UnlockLv()) {
        shown.lock = FillText(Localized("Common_Require"), FillText(Localized("Common_Lv"), skill.UnlockLv()));
    } else if (!isSwitch) {
        shown.now = skill.GetDesc(skill.Lv());
        if (!skill.IsMaxLv()) shown.next = skill.GetDesc(skill.Lv() + 1);
        if (shown.next == shown.now) shown.next = "";  // the next level doesn't change this skill
    }
    return shown;
}

class SkillItem : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        const auto skill = param.Get<Skill>();
        GameObject* row = gameObject();
        bool isLocked = !skill.lock.empty();
        Need<Image>(row)->SetSprite(isLocked ? "ui/card_locked" : "ui/card");
        auto* icon = Need<Image>(row, "Tile/Icon");
        icon->SetSprite(skill.icon);
        icon->SetEffect(isLocked ? Graphic::Effect::GreyFaded : Graphic::Effect::Normal);
        Need<Text>(row, "CurrentBuffTxt")->SetText(skill.name);
        Need<GameObject>(row, "Lock")->SetActive(isLocked);
        ShowValues(skill);
        if (!skill.now.empty() && skill.before < skill.model.Lv()) CountUp(skill);
    }

private:
    // The next value is beside the present one, or below it if the texts are too long.
    void ShowValues(const Skill& skill) {
        constexpr float Room = 460, Arrow = 32, Gap = 8, Height = 102, Line = 34;
        auto show = [this](const char* path, const std::string& words, float room) {
            constexpr float FontSize = 24;
            Text* text = Need<Text>(gameObject(), path);
            text->SetFontSize(FontSize);
            text->SetText(words);
            float width = text->Preferred().x;
            if (width > room) text->SetFontSize(FontSize * room / width);
            return width;
        };
        float width = show("Values/Now", skill.lock.empty() ? skill.now : skill.lock, Room) + Gap + Arrow + show("Values/Next", skill.next, Room);
        show("Below/Next", skill.next, Room - Arrow);
        bool isLong = !skill.next.empty() && width > Room;
        for (const char* part : {"Values/Becomes", "Values/Next"}) Need<GameObject>(gameObject(), part)->SetActive(!skill.next.empty() && !isLong);
        Need<GameObject>(gameObject(), "Below")->SetActive(isLong);
        gameObject()->Rect()->SetHeight(isLong ? Height + Line : Height);
    }
    // Counts from the old value to the new one.
    void CountUp(const Skill& skill) {
        Text* now = Need<Text>(gameObject(), "Values/Now");
        float from = skill.model.GetParam(skill.before), to = skill.model.GetParam(skill.model.Lv());
        float step = from == std::round(from) && to == std::round(to) ? 1.0f : 0.1f;
        Tweens::Number(0, 1, 0.7f, {now, [now, model = skill.model, from, to, step](float part) {
                                        now->SetText(model.Describe(part < 1 ? std::round((from + (to - from) * part) / step) * step : to));
                                    }});
    }
};
}  // namespace

void DetailsPanel::ShowSkills(ManagerModel& manager) {
    constexpr float Gap = 12, WithoutSkills = 534, Levels = 166;
    std::vector<Skill> shown;
    for (const auto* skills : {&manager.GetSkills(), &manager.GetAdvSkills()})
        for (const SkillModel& skill : *skills)
            if (skill.Icon() != "-1") shown.push_back(TextsOf(skill, hasUpgraded_));
    m_panel->SkillContent->SetData(shown);
    float height = WithoutSkills - (manager.GetLv() < Const::MANAGER_MAX_LEVEL ? 0 : Levels);
    for (const auto& [at, row] : m_panel->SkillContent->GetAllItems())
        if (at < int(shown.size())) height += row->gameObject()->Rect()->Size().y + Gap;
    m_panel->Root->Rect()->SetHeight(height);
}

// ---------------------------------------------------------------- the panel
DetailsPanel::DetailsPanel() = default;
DetailsPanel::~DetailsPanel() = default;

void DetailsPanel::AddDetailPanel(ManagerModel& managerModel) {
    if (auto* panel = Mgr::uiMgr()->Add<DetailsPanel>()) panel->Show(managerModel);
}

void DetailsPanel::ShowSample() { AddDetailPanel(*Player().GetManagersByType(eManagerType::Machiem).at(0)); }

// Outside the harbour, the panel opens above the top bar if no other panel is open.
void DetailsPanel::Init() {
    m_panel = View<DetailsPanelCom>();
    if (AppStatic().GameType != GameType::Normal && Mgr::uiMgr()->CurPanelCount() <= 2) SetCurrentSortLayer(int(CFramework::eUILayer::TopPanel) + 2);
    Mgr::uiMgr()->AddMask(this);
    m_panel->SkillContent->SetItemType<SkillItem>();
    card_ = std::make_unique<ManagerNode>(m_panel->ManagerContent.Get());
    for (Button* button : {m_panel->MaskBtn.Get(), m_panel->CloseBtn.Get()}) button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<DetailsPanel>(); }});
    m_panel->LevelUpBtn->OnClick().Add({this, &DetailsPanel::OnClickLevelUpBtn});
    m_panel->LevelUpBtn->OnDisabledTap().Add({this, &DetailsPanel::OnClickLevelUpBtn});  // shows what is missing
    m_panel->ManagerUseBtn->OnClick().Add({this, &DetailsPanel::Use});
    for (Events news : {Events::OnUnlockManager, Events::OnRefreshMgrCard, Events::OnRefreshManagerNodeUI}) Listen(news, {this, &DetailsPanel::Refresh});
    Listen(Events::OnCurrencyChange, {this, [this](const EventArgs&) {
                                          if (_managerModel) ShowCost(*_managerModel);
                                      }});
}

// [manager] or []
void DetailsPanel::Refresh(const EventArgs& args) {
    ManagerModel* manager = args.Has(0) ? args.Get<ManagerModel*>(0) : nullptr;
    if (!manager) manager = _managerModel.Get();  // an event without a manager means that card numbers may have changed
    if (manager && !IsLeaving()) Show(*manager);
}

void DetailsPanel::Show(ManagerModel& manager) {
    _managerModel = &manager;
    std::string rarity = manager.GetStarStr();
    m_panel->TitleBg->SetSprite("ManagerType/bt_card_" + rarity);
    m_panel->TitleTxt->SetText(Localized("Common_Rarity_" + rarity));
    card_->UpdateView(0, &manager);
    card_->ShowSkillInfo(false);
    Workplace place = Workplace::Of(manager);
    m_panel->MachineNameTxt->SetText(place.name);
    m_panel->MachineCardImg->SetSprite(place.picture);
    m_panel->ManagerUseBtn->SetInteractable(manager.IsUnlocked());
    m_panel->Arrow->SetActive(manager.IsUnlocked() && AppStatic().GameType == GameType::Normal && Service<IWorlds>().ManagerPlace(manager.GetId()));
    ShowSkills(manager);
    ShowCost(manager);
}

void DetailsPanel::ShowCost(ManagerModel& manager) {
    constexpr Color White{1, 1, 1, 1}, Lacking{1, 0.72f, 0.68f, 1};
    m_panel->LevelUpBtn->Object()->SetActive(manager.GetLv() < Const::MANAGER_MAX_LEVEL);
    m_panel->LevelUpBtn->SetInteractable(manager.CanUpgrade());
    m_panel->LevelUpTxt->SetText(Localized(manager.GetLv() > 0 ? "Common_LevelUp" : "DetailsPanel_Unlock"));
    m_panel->CardImg->SetSprite("ManagerTC/ic_card_" + manager.GetStarStr());
    m_panel->CardCostTxt->SetText(fmt::format("{}/{}", manager.GetUnusedCardNum(), manager.GetCurrentUpgradeCard()));
    m_panel->CardCostTxt->SetColor(manager.IsCardEnough() ? White : Lacking);
    CostRes cost = manager.GetCurrentUpgradeCost();
    eRes kind = manager.UpgradeCurrency();
    BigInteger amount = cost.GetRes(kind);
    m_panel->starImg->SetActive(amount.Sign() > 0);
    m_panel->costIconImg->SetSprite(Wallet::Of(kind).picture);
    m_panel->StarCostTxt->SetText(amount.ToString());
    m_panel->StarCostTxt->SetColor(Player().HasEnoughRes(cost) ? White : Lacking);
}

// ---------------------------------------------------------------- buttons
void DetailsPanel::OnClickLevelUpBtn() {
    if (!_managerModel) return;
    ManagerModel& manager = *_managerModel;
    hasJustHired_ = hasJustHired_ && m_panel->LevelUpBtn->IgnoresRepeatedTap();
    if (hasJustHired_) return;  // the second tap of a double tap would train the manager who was just hired
    bool isSailor = manager.Type() == eManagerType::SailingCaptain || manager.Type() == eManagerType::SailingTerminator;
    if (isSailor && !manager.IsCardEnough()) {
        bool isNow = Service<ISailingRoute>().State() == ISailingRoute::Window::Opened && Service<ISailingRoute>().HasCardOf(manager.GetId());
        return PromptPopPanel::ShowStr(Localized(isNow ? "SailingAdventure_GetManagerInEvent_On" : "SailingAdventure_GetManagerInEvent_Off"));
    }
    if (!manager.CanUpgrade()) {
        if (m_panel->LevelUpBtn->IgnoresRepeatedTap()) return;  // these quick taps have just trained the manager as far as possible
        if (auto* panel = Mgr::uiMgr()->Add<ResourceNotEnoughPanel>()) panel->SetManager(manager);
        return;
    }
    CostRes cost = manager.GetCurrentUpgradeCost();
    hasJustHired_ = !manager.IsUnlocked();
    hasUpgraded_ = true;
    Player().ManagerLevelUp(&manager);
    EvtDispatcher::Trigger(Events::OnRefreshMgrCard, {&manager});
    hasUpgraded_ = false;
    GameObject* card = m_panel->ManagerContent.Get();
    for (const auto& [kind, amount] : cost.GetResDic())  // amounts are 0 for hiring, which costs only cards
        if (FlightTarget* purse = amount.Sign() > 0 ? FlightTarget::Of(Wallet::Of(kind).kind) : nullptr) purse->Pay(*card);
    Tweens::CompleteAll(card);
    Tweens::Punch(card, Tweens::Punched::Scale, Vector3(0.14f), 0.5f, 5);
}

// Closes the panels and shows the manager at work.
void DetailsPanel::Use() {
    if (!m_panel->Arrow->ActiveSelf() || !_managerModel) return;
    EvtDispatcher::Trigger(Events::ShowUnlockManger, {_managerModel->GetId()});
    Mgr::uiMgr()->CloseUntilMainPanel();
    EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
}

void DetailsPanel::Close() {
    if (Mgr::uiMgr()->IsMainPanelUncovered()) EvtDispatcher::Trigger(Events::OnForceMoveMainNode);
    UIObject::Close();
}
