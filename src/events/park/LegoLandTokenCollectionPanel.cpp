#include "events/park/LegoLandTokenCollectionPanel.h"

#include "core/Events.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandMonopolyPanel.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/SurpButton.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"
#include "ui/dialogs/SailingAdventureToastPanel.h"

PANEL(LegoLandTokenCollectionPanel)

using Access = LegoLandTokenModel::Access;
using Ability = LegoLandTokenModel::Ability;

namespace {
class LegoLandTokenItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override {
        BaseItemAdapter::Init(gameObject);
        auto* unlock = Need<SurpButton>(gameObject, "UnlockBtn");
        unlock->OnClick().Add({this, &LegoLandTokenItem::OnClickItem});
        unlock->onClickDisModel().Add({this, &LegoLandTokenItem::OnClickItem});
    }
    void UpdateView(int index, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(index, param);
        token_ = param.Get<LegoLandTokenModel*>();
        LegoLandTokens& tokens = LegoLandModel::Inst();
        bool isOwned = tokens.IsTokenUnlocked(token_->Id()), isDrawn = token_->AccessType() == Access::Extraction;
        bool isGift = token_->AccessType() == Access::Pack || token_->AccessType() == Access::Iap;
        auto show = [this](const char* part, bool isShown) { Need<GameObject>(gameObject(), part)->SetActive(isShown); };
        Need<Image>(gameObject())->SetSprite(isOwned || isGift ? "ui/card" : "ui/card_locked");
        Need<Image>(gameObject(), "Base")->SetSprite(fmt::format("Event/LegoLand/tokens_base_{}", isGift ? "orange" : isOwned ? "blue" : "dis"));
        Need<Image>(gameObject(), "Base/Icon")->SetSprite(token_->Picture(isOwned));
        constexpr float AboveButton = -86, Middle = -118;
        Need<GameObject>(gameObject(), "Base")->Rect()->SetAnchoredPosition({0, isOwned ? Middle : AboveButton});
        show("Base/Mask", !isOwned);
        show("New", tokens.IsTokenHasShowed(token_->Id()));
        show("Lock", !isOwned && isDrawn);
        show("Choose", tokens.IsSelectToken(token_->Id()));
        show("UnlockBtn", !isOwned && isGift);
        Need<SurpButton>(gameObject(), "UnlockBtn")->SetInteractable(token_->AccessType() == Access::Iap);
    }
    void OnClickItem() override { LegoLandMonopolyPanel::AddTokenPanel(*token_); }

private:
    Ref<LegoLandTokenModel> token_;
};
}  // namespace

void LegoLandTokenCollectionPanel::AddPanel() { Mgr::uiMgr()->Add<LegoLandTokenCollectionPanel>(); }

void LegoLandTokenCollectionPanel::OnClickClose() { Mgr::uiMgr()->Close<LegoLandTokenCollectionPanel>(); }
void LegoLandTokenCollectionPanel::OnClickDialogBtn() {
    std::vector<std::string> rules;
    for (int i = 1; i <= 4; ++i) rules.push_back(Localized(fmt::format("LegoLandTokenCollectionPanel_Desc{}", i)));
    SailingAdventureToastPanel::OpenPanel(Localized("Common_Tokens"), rules);
}

void LegoLandTokenCollectionPanel::Init() {
    Need<Button>(m_go(), "Top/CloseBtn")->OnClick().Add({this, &LegoLandTokenCollectionPanel::OnClickClose});
    Need<Button>(m_go(), "Top/Detail")->OnClick().Add({this, &LegoLandTokenCollectionPanel::OnClickDialogBtn});
    Need<UGUIListAdapter>(m_go(), "ScrollContent/Content")->SetItemType<LegoLandTokenItem>();
    LegoLandTokens& tokens = LegoLandModel::Inst();
    tokens.onTokenUnlocked.Add({this, &LegoLandTokenCollectionPanel::UpdateAllToken});
    tokens.onCurrentTokenChanged.Add({this, &LegoLandTokenCollectionPanel::UpdateAllToken});
    Listen(Events::OnLegoLandShowedToken, {this, &LegoLandTokenCollectionPanel::UpdateAllToken});
    UpdateAllToken();
}

// The player's own tokens come first.
static bool LegoLandTokenSort(const LegoLandTokenModel* a, const LegoLandTokenModel* b) {
    return a->IsUnlock() != b->IsUnlock() ? a->IsUnlock() : a->Id() < b->Id();
}
static std::string GetAbilityDes(float value) { return fmt::format("+{:g}%", std::round(value * 100)); }

void LegoLandTokenCollectionPanel::UpdateAllToken() {
    LegoLandTokens& tokens = LegoLandModel::Inst();
    std::vector<LegoLandTokenModel*> all;
    for (const auto& token : tokens.GetAllLegoLandTokenModel()) all.push_back(token.get());
    std::ranges::sort(all, &LegoLandTokenSort);
    Need<UGUIListAdapter>(m_go(), "ScrollContent/Content")->SetData(all);
    size_t count = all.size() - tokens.GetAllLockedTokensList().size();
    Need<Text>(m_go(), "Upper/TitleTxt")->SetText(fmt::format("{} <color=#C98200>{}</color>/{}", AsLabel(Localized("Common_Unlocked")), count, all.size()));

    float total = tokens.GetBuffValue(Ability::Total);
    for (auto [name, ability] : {std::pair("Money", Ability::MachineIncome), {"Blocks", Ability::LegoBlockAddition}, {"Customer", Ability::CustomerRefresh}}) {
        float value = tokens.GetBuffValue(ability);
        std::string text = GetAbilityDes(value);
        if (value > 0 && total > 0) text += " " + InColor("gain", fmt::format("(×{:g})", total));
        Need<Text>(m_go(), fmt::format("Upper/Down/{}/NumTxt", name))->SetText(text);
    }
}
