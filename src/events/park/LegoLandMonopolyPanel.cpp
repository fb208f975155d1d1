#include "events/park/LegoLandMonopolyPanel.h"

#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandSystem.h"
#include "framework/ui/Panel.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"
#include "ui/pieces/Wallet.h"

using Access = LegoLandTokenModel::Access;
using Ability = LegoLandTokenModel::Ability;

class LegoLandMonopolyPanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> EventRootGo{this, "Event"};
    Part<GameObject> TokenRootGo{this, "Token"};
    Part<GameObject> TokenGlassGo{this, "Token/Base/Glass"};
    Part<GameObject> TokenEffectGo{this, "Token/Root/TokenEffect"};
    Part<GameObject> TokenLockGo{this, "Token/Root/LockItem"};
    Part<Image> EventCardImg{this, "Event/EventCard"};
    Part<Image> TokenBaseImg{this, "Token/Base"};
    Part<Image> TokenIconImg{this, "Token/Base/TokenIcon"};
    Part<Image> TokenEffectIconImg{this, "Token/Root/TokenEffect/Row/Icon"};
    Part<Text> EventTxt{this, "Event/Root/EventTxt"};
    Part<Text> EventTitle{this, "Event/Root/Title"};
    Part<Text> TokenTitle{this, "Token/Title"};
    Part<Text> TokenEffectTxt{this, "Token/Root/TokenEffect/Row/Txt"};
    Part<Text> TokenLockTxt{this, "Token/Root/LockItem/LockTxt"};
    Part<Text> TokenEquipTxt{this, "Token/Root/EquipBtn/Title"};
    Part<Text> TokenPayTxt{this, "Token/Root/GetBtn/Title"};
    Part<Button> MaskBtn{this, "Mask"};
    Part<Button> EventCloseBtn{this, "Event/Root/CloseBtn"};
    Part<Button> TokenCloseBtn{this, "Token/Root/CloseBtn"};
    Part<Button> EventConfirmBtn{this, "Event/Root/EventConfirmBtn"};
    Part<Button> TokenEquipBtn{this, "Token/Root/EquipBtn"};
    Part<Button> TokenPayBtn{this, "Token/Root/GetBtn"};
};
FIELDS_OF(LegoLandMonopolyPanelCom, PanelView)
PANEL(LegoLandMonopolyPanel)
PANEL_SAMPLE(LegoLandMonopolyPanel)

// ---------------------------------------------------------------- opening
void LegoLandMonopolyPanel::AddTokenPanel(LegoLandTokenModel& model) {
    auto* panel = Mgr::uiMgr()->Add<LegoLandMonopolyPanel>();
    if (!panel) return;
    panel->SetLegoLandTokenModel(model);
    panel->InitData(false);
}
void LegoLandMonopolyPanel::SetLegoLandTokenModel(LegoLandTokenModel& model) { _landTokenModels = &model; }
void LegoLandMonopolyPanel::ShowSample() { AddTokenPanel(*LegoLandModel::Inst().GetTokenModel(5)); }

void LegoLandMonopolyPanel::AddEventPanel(LegoMonopolyCards card) {
    auto* panel = Mgr::uiMgr()->Add<LegoLandMonopolyPanel>();
    if (!panel) return LegoLandSystem::Inst().GetCardRewards(card);
    panel->_card = card;
    panel->InitData(true);
}

void LegoLandMonopolyPanel::Init() {
    m_panel = View<LegoLandMonopolyPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    for (Button* button : {m_panel->MaskBtn.Get(), m_panel->EventCloseBtn.Get(), m_panel->TokenCloseBtn.Get(), m_panel->EventConfirmBtn.Get()})
        button->OnClick().Add({this, &LegoLandMonopolyPanel::CloseBtnCb});
    m_panel->TokenEquipBtn->OnClick().Add({this, &LegoLandMonopolyPanel::TokenEquipBtnCb});
    m_panel->TokenPayBtn->OnClick().Add({this, &LegoLandMonopolyPanel::TokenPayBtnCb});
    LegoLandModel::Inst().onTokenUnlocked.Add({this, &LegoLandMonopolyPanel::RefreshTokenUI});
    LegoLandModel::Inst().onCurrentTokenChanged.Add({this, &LegoLandMonopolyPanel::RefreshTokenUI});
}

void LegoLandMonopolyPanel::InitData(bool isEvent) {
    constexpr const char* Pictures[] = {"advance2", "advance1", "dice", "money"};
    _isEvent = isEvent;
    m_panel->EventRootGo->SetActive(isEvent);
    m_panel->TokenRootGo->SetActive(!isEvent);
    if (!isEvent) return RefreshTokenUI();
    m_panel->EventTitle->SetText(Localized("LegoLandMonopolyPanel_EventTitle"));
    m_panel->EventTxt->SetText(Localized(fmt::format("LegoLandMonopolyPanel_{}", EnumName(_card))));
    m_panel->EventCardImg->SetSprite(fmt::format("Event/LegoLand/pic_event_{}", Pictures[int(_card)]));
}

// ---------------------------------------------------------------- token
static const ShopItemInfo* ItemForToken(int id) {
    for (const auto& [type, items] : ShopModel::Inst()->GetItems())
        if (type == ShopItemType::LegoLandToken)
            for (const ShopItemInfo& item : items)
                if (!item.Props().empty() && item.Props()[0].GetExtNum() == id) return &item;
    return nullptr;
}

void LegoLandMonopolyPanel::RefreshTokenUI() {
    if (!_landTokenModels) return;
    LegoLandTokens& tokens = LegoLandModel::Inst();
    LegoLandMonopolyPanelCom& view = *m_panel;
    bool isOwned = _landTokenModels->IsUnlock(), isDrawn = _landTokenModels->AccessType() == Access::Extraction, isSold = _landTokenModels->AccessType() == Access::Iap;
    tokens.SetTokenShowed(_landTokenModels->Id());
    view.TokenTitle->SetText(_landTokenModels->Name());
    view.TokenIconImg->SetSprite(_landTokenModels->Picture(isOwned));
    const char* base = isDrawn ? (isOwned ? "blue" : "dis") : _landTokenModels->AccessType() == Access::Free ? "blue" : "orange";
    view.TokenBaseImg->SetSprite(fmt::format("Event/LegoLand/tokens_base_{}", base));
    view.TokenGlassGo->SetActive(!isOwned);
    view.TokenLockGo->SetActive(!isOwned && !isSold);
    view.TokenLockTxt->SetText(Localized(isDrawn ? "LegoLandMonopolyPanel_TokenLockDraw" : "LegoLandMonopolyPanel_TokenLockPack"));
    ShowAbility();
    view.TokenPayBtn->Object()->SetActive(!isOwned && isSold);
    view.TokenEquipBtn->Object()->SetActive(isOwned);
    view.TokenEquipBtn->SetInteractable(isOwned && !tokens.IsSelectToken(_landTokenModels->Id()));
    view.TokenEquipTxt->SetText(Localized(tokens.IsSelectToken(_landTokenModels->Id()) ? "Common_Equipped" : "Common_Equip"));
    const ShopItemInfo* item = isSold ? ItemForToken(_landTokenModels->Id()) : nullptr;
    view.TokenPayTxt->SetText(item ? item->PriceString() : Localized("Common_DefaultPriceInfo"));
}

void LegoLandMonopolyPanel::ShowAbility() {
    struct {
        Ability ability;
        const char *text, *picture;
    } const effects[] = {
        {Ability::MachineIncome, "LegoLandMonopolyPanel_TokenMachine", Wallet::Of(ePropId::LegoLandMoney).picture},
        {Ability::LegoBlockAddition, "LegoLandMonopolyPanel_TokenBlock", Wallet::Of(ePropId::LegoLandBlocks).picture},
        {Ability::CustomerRefresh, "LegoLandMonopolyPanel_TokenVisitor", "Common/ic_popularity_lego"},
        {Ability::Total, "LegoLandMonopolyPanel_TokenBonus", "Common/ic_total_lego"},
    };
    auto effect = std::find_if(std::begin(effects), std::end(effects), [this](const auto& e) { return e.ability == _landTokenModels->AbilityType(); });
    m_panel->TokenEffectGo->SetActive(effect != std::end(effects));
    if (effect == std::end(effects)) return;
    m_panel->TokenEffectIconImg->SetSprite(effect->picture);
    float value = _landTokenModels->BuffValue();
    std::string much = effect->ability == Ability::Total ? fmt::format("×{:g}", value) : fmt::format("+{:g}%", std::round(value * 100));
    m_panel->TokenEffectTxt->SetText(Localized(effect->text) + " " + much);
}

void LegoLandMonopolyPanel::TokenPayBtnCb() {
    auto tell = [this] {
        RefreshTokenUI();
        EvtDispatcher::Trigger(Events::OnLegoLandUnlockToken);
    };
    if (const ShopItemInfo* item = ItemForToken(_landTokenModels->Id())) ShopModel::Inst()->Buy(*item, "LegoLandMonopolyPanel", {this, tell});
}

// ---------------------------------------------------------------- closing
void LegoLandMonopolyPanel::CloseBtnCb() { Mgr::uiMgr()->Close<LegoLandMonopolyPanel>(); }
void LegoLandMonopolyPanel::TokenEquipBtnCb() {
    LegoLandModel::Inst().SetCurrentToken(_landTokenModels->Id());
    CloseBtnCb();
}
void LegoLandMonopolyPanel::Close() {
    UIObject::Close();
    if (std::exchange(_isEvent, false)) LegoLandSystem::Inst().GetCardRewards(_card);
}
