#include "events/park/LegoLandMonopolyPanel.h"

#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "events/park/LegoLandModel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"

using Access = LegoLandTokenModel::Access;
using Ability = LegoLandTokenModel::Ability;

class LegoLandMonopolyPanelCom : public PanelView {
    LISTED
public:
    Ref<GameObject> EventRoot, TokenRoot, Glass, Effect, Lock;
    Ref<Image> EventCardImg, BaseImg, TokenIconImg, EffectIconImg;
    Ref<Text> EventTxt, EventTitle, TokenTitle, EffectTxt, LockTxt, EquipTxt, PayTxt;
    Ref<Button> MaskBtn, EventCloseBtn, TokenCloseBtn, ConfirmBtn, EquipBtn, PayBtn;
    void Awake() override {
        Bind(MaskBtn, "Mask");
        Bind(EventRoot, "Event");
        Bind(EventTitle, "Event/Root/Title");
        Bind(EventCloseBtn, "Event/Root/CloseBtn");
        Bind(EventCardImg, "Event/EventCard");
        Bind(EventTxt, "Event/Root/EventTxt");
        Bind(ConfirmBtn, "Event/Root/EventConfirmBtn");
        Bind(TokenRoot, "Token");
        Bind(TokenTitle, "Token/Title");
        Bind(TokenCloseBtn, "Token/Root/CloseBtn");
        Bind(BaseImg, "Token/Base");
        Bind(TokenIconImg, "Token/Base/TokenIcon");
        Bind(Glass, "Token/Base/Glass");
        Bind(Effect, "Token/Root/TokenEffect");
        Bind(EffectIconImg, "Token/Root/TokenEffect/Row/Icon");
        Bind(EffectTxt, "Token/Root/TokenEffect/Row/Txt");
        Bind(Lock, "Token/Root/LockItem");
        Bind(LockTxt, "Token/Root/LockItem/LockTxt");
        Bind(EquipBtn, "Token/Root/EquipBtn");
        Bind(EquipTxt, "Token/Root/EquipBtn/Title");
        Bind(PayBtn, "Token/Root/GetBtn");
        Bind(PayTxt, "Token/Root/GetBtn/Title");
    }
};
FIELDS_OF(LegoLandMonopolyPanelCom, PanelView)
PANEL(LegoLandMonopolyPanel)
PANEL_SAMPLE(LegoLandMonopolyPanel)

// ---------------------------------------------------------------- opening
void LegoLandMonopolyPanel::AddTokenPanel(LegoLandTokenModel& token) {
    auto* panel = Mgr::uiMgr()->Add<LegoLandMonopolyPanel>();
    if (!panel) return;
    panel->token_ = &token;
    panel->InitData(false);
}
void LegoLandMonopolyPanel::ShowSample() { AddTokenPanel(*LegoLandModel::Inst().tokens.GetTokenModel(5)); }

void LegoLandMonopolyPanel::AddEventPanel(LegoMonopolyCards card, Callback<void()> taken) {
    constexpr const char* Pictures[] = {"advance2", "advance1", "dice", "money"};
    auto* panel = Mgr::uiMgr()->Add<LegoLandMonopolyPanel>();
    if (!panel) return taken();
    panel->taken_ = std::move(taken);
    panel->InitData(true);
    panel->m_panel->EventTitle->SetText(Localized("LegoLandMonopolyPanel_EventTitle"));
    panel->m_panel->EventTxt->SetText(Localized(fmt::format("LegoLandMonopolyPanel_{}", EnumName(card))));
    panel->m_panel->EventCardImg->SetSprite(fmt::format("Event/LegoLand/pic_event_{}", Pictures[int(card)]));
}

void LegoLandMonopolyPanel::Init() {
    m_panel = View<LegoLandMonopolyPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    for (Button* button : {m_panel->MaskBtn.Get(), m_panel->EventCloseBtn.Get(), m_panel->TokenCloseBtn.Get(), m_panel->ConfirmBtn.Get()})
        button->OnClick().Add({this, [] { Mgr::uiMgr()->Close<LegoLandMonopolyPanel>(); }});
    m_panel->EquipBtn->OnClick().Add({this, [this] {
                                          LegoLandModel::Inst().tokens.SetCurrentToken(token_->Id());
                                          Mgr::uiMgr()->Close<LegoLandMonopolyPanel>();
                                      }});
    m_panel->PayBtn->OnClick().Add({this, &LegoLandMonopolyPanel::TokenPayBtnCb});
    LegoLandModel::Inst().tokens.onTokenUnlocked.Add({this, &LegoLandMonopolyPanel::RefreshTokenUI});
}

void LegoLandMonopolyPanel::InitData(bool isEvent) {
    m_panel->EventRoot->SetActive(isEvent);
    m_panel->TokenRoot->SetActive(!isEvent);
    if (!isEvent) RefreshTokenUI();
}

// ---------------------------------------------------------------- a figure
static const ShopItemInfo* SellsToken(int id) {
    for (const auto& [type, items] : ShopModel::Inst()->GetItems())
        if (type == ShopItemType::LegoLandToken)
            for (const ShopItemInfo& item : items)
                if (!item.Props().empty() && item.Props()[0].GetExtNum() == id) return &item;
    return nullptr;
}

void LegoLandMonopolyPanel::RefreshTokenUI() {
    if (!token_) return;
    LegoLandTokens& tokens = LegoLandModel::Inst().tokens;
    LegoLandMonopolyPanelCom& view = *m_panel;
    bool isHis = tokens.IsTokenUnlocked(token_->Id()), isDrawn = token_->AccessType() == Access::Extraction, isSold = token_->AccessType() == Access::Iap;
    tokens.SetTokenShowed(token_->Id());
    view.TokenTitle->SetText(token_->Name());
    view.TokenIconImg->SetSprite(token_->Picture(isHis));
    view.BaseImg->SetSprite(fmt::format("Event/LegoLand/tokens_base_{}", isDrawn ? (isHis ? "blue" : "dis") : token_->AccessType() == Access::Free ? "blue" : "orange"));
    view.Glass->SetActive(!isHis);
    view.Lock->SetActive(!isHis && !isSold);
    view.LockTxt->SetText(Localized(isDrawn ? "LegoLandMonopolyPanel_TokenLockDraw" : "LegoLandMonopolyPanel_TokenLockPack"));
    ShowAbility();
    view.PayBtn->Object()->SetActive(!isHis && isSold);
    view.EquipBtn->Object()->SetActive(isHis);
    view.EquipBtn->SetInteractable(isHis && !tokens.IsSelectToken(token_->Id()));
    view.EquipTxt->SetText(Localized(tokens.IsSelectToken(token_->Id()) ? "Common_Equipped" : "Common_Equip"));
    const ShopItemInfo* item = isSold ? SellsToken(token_->Id()) : nullptr;
    view.PayTxt->SetText(item ? item->PriceString() : Localized("Common_DefaultPriceInfo"));
}

void LegoLandMonopolyPanel::ShowAbility() {
    struct {
        Ability ability;
        const char *text, *picture;
    } constexpr effects[] = {
        {Ability::MachineIncome, "LegoLandMonopolyPanel_TokenMachine", "Common/ic_money_lego"},
        {Ability::LegoBlockAddition, "LegoLandMonopolyPanel_TokenBlock", "Common/ic_blocks_lego"},
        {Ability::CustomerRefresh, "LegoLandMonopolyPanel_TokenVisitor", "Common/ic_popularity_lego"},
        {Ability::Total, "LegoLandMonopolyPanel_TokenBonus", "Common/ic_total_lego"},
    };
    auto effect = std::find_if(std::begin(effects), std::end(effects), [this](const auto& e) { return e.ability == token_->AbilityType(); });
    m_panel->Effect->SetActive(effect != std::end(effects));
    if (effect == std::end(effects)) return;
    m_panel->EffectIconImg->SetSprite(effect->picture);
    std::string much = effect->ability == Ability::Total ? fmt::format("x{:g}", token_->BuffValue()) : fmt::format("+{:g}%", std::round(token_->BuffValue() * 100));
    m_panel->EffectTxt->SetText(Localized(effect->text) + " " + much);
}

void LegoLandMonopolyPanel::TokenPayBtnCb() {
    if (const ShopItemInfo* item = SellsToken(token_->Id())) ShopModel::Inst()->Buy(*item, "LegoLandMonopolyPanel", {this, &LegoLandMonopolyPanel::RefreshTokenUI});
}

void LegoLandMonopolyPanel::Close() {
    UIObject::Close();
    std::exchange(taken_, {})();
}
