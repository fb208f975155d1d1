#include "events/shared/BattlePassPanel.h"

#include "core/EventArgs.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/PropInfo.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/widgets/ButtonInk.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/neighbours/IAnalytics.h"
#include "shop/ShopModel.h"
#include "ui/pieces/FoldingHelp.h"

class BattlePassPanelCom : public PanelView {
    LISTED
public:
    Ref<Button> LevelBuyBtn, ClaimBtn, CloseBtn;
    Ref<Text> TopTitleTxt, LevelUpBuyTxt, LevelTxt, IncomeTxt;
    Ref<Bar> Slider;
    Ref<Image> Ribbon, Head, Figure, Track;
    Ref<ScrollView> MainSRct;
    Ref<UGUIListAdapter> BattlePassListAdapter;
    Ref<FoldingHelp> Detail;
    Ref<GameObject> MaskGo, RewardMoveGo, RewardMoveTrans;
    void Awake() override {
        Bind(LevelBuyBtn, "LevelBuyBtn");
        Bind(LevelUpBuyTxt, "LevelBuyBtn/Price/Title");
        Bind(ClaimBtn, "ClaimBtn");
        Bind(CloseBtn, "Top/CloseBtn");
        Bind(TopTitleTxt, "Top/Title");
        Bind(Ribbon, "Top/Ribbon");
        Bind(Head, "Top/Head");
        Bind(Figure, "Top/Head/Figure");
        Bind(LevelTxt, "Top/Head/LvTxt");
        Bind(Track, "Top/Head/MainSlider");
        Bind(Slider, "Top/Head/MainSlider");
        Bind(IncomeTxt, "Top/Head/MainSlider/IncomeTxt");
        Bind(Detail, "Top/Head/Detail");
        Bind(MainSRct, "ScrollView");
        Bind(BattlePassListAdapter, "ScrollView/Content");
        Bind(MaskGo, "Mask");
        Bind(RewardMoveGo, "MoveRoot/Gift");
        Bind(RewardMoveTrans, "MoveRoot/MoveTrans");
    }
};
FIELDS_OF(BattlePassPanelCom, PanelView)
PANEL(BattlePassPanel)
PANEL_SAMPLE(BattlePassPanel)

// ---------------------------------------------------------------- opening
void BattlePassPanel::OpenUI(int jumpIndex, bool isCenterBuild) { Open(BattlePass::Of(AppStatic().GameType), jumpIndex, isCenterBuild); }
void BattlePassPanel::ShowSample() { Open(BattlePass::Any(), -1, false); }

void BattlePassPanel::Open(BattlePass* pass, int jumpIndex, bool isCenterBuild) {
    auto* panel = pass ? Mgr::uiMgr()->Add<BattlePassPanel>() : nullptr;
    if (!panel) return;
    panel->pass_ = pass;
    panel->InitView();
    panel->JumpItem(jumpIndex < 0 ? pass->PassLv() : jumpIndex);
    for (size_t i = 0; isCenterBuild && i < pass->Levels().size(); ++i)
        if (pass->Levels()[i].rewards[BattlePass::Free].GetPropId() == ePropId::TownCenterBuildingUpgrade) panel->RowOf(i)->ShakeButton(BattlePass::Free);
}

void BattlePassPanel::Init() {
    m_panel = View<BattlePassPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<BattlePassPanel>(); }});
    m_panel->LevelBuyBtn->OnClick().Add({this, &BattlePassPanel::OnClickLevelBuyBtn});
    m_panel->ClaimBtn->OnClick().Add({this, [this] {
                                          claimAllRoutine.Stop();
                                          claimAllRoutine = ClaimAll();
                                      }});
    Listen(Events::GetBattlePassItemReward, {this, [this](const EventArgs&) { RefreshClaim(); }});
    Listen(Events::AddTownBattlePassRewardItem, {this, &BattlePassPanel::AddTownBattlePassRewardItem});
    Listen(Events::UpdateProductInfo, {this, [this](const EventArgs&) { RefreshData(); }});
}

void BattlePassPanel::InitView() {
    const BattlePass::Look& look = pass_->look;
    m_panel->Ribbon->SetSprite(fmt::format("ui/ribbon_{}", look.land));
    m_panel->Head->SetSprite(fmt::format("ui/strip_{}", look.land));
    m_panel->Track->SetSprite(fmt::format("ui/strip_track_{}", look.land));
    m_panel->Figure->SetSprite(fmt::format("ui/pass_{}", look.land));
    m_panel->TopTitleTxt->SetText(Localized(look.title));
    if (Color ink; ButtonInk::Of(look.land, ink))
        for (Text* text : {m_panel->LevelTxt.Get(), m_panel->IncomeTxt.Get()}) text->SetOutline(ink, 3);
    m_panel->LevelTxt->SetText(pass_->LevelText());
    BigInteger progress = pass_->Progress(), target = pass_->Next().target;
    m_panel->Slider->SetValue(std::min(NumberUtils::Quotient(progress, target), 1.0f));
    m_panel->IncomeTxt->SetText(StringUtils::GetNumStr(progress) + "/" + StringUtils::GetNumStr(target));
    m_panel->Detail->Say({Localized(look.details[0]), Localized(look.details[1])});
    m_panel->BattlePassListAdapter->SetItemType<BattlePassItem>();
    RefreshData();
}

// The highest level stands on top.
void BattlePassPanel::RefreshData() {
    if (!pass_) return;
    std::vector<BattlePassItem::Data> rows;
    for (size_t i = pass_->Levels().size(); i-- > 0;) rows.push_back({pass_.Get(), i});
    m_panel->BattlePassListAdapter->SetData(rows);
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(pass_->look.shopId);
    m_panel->LevelUpBuyTxt->SetText(fmt::format("{} · {}", Localized("BattlePass_Premium"), item ? item->PriceString() : Localized("Common_DefaultPriceInfo")));
    m_panel->LevelBuyBtn->Object()->SetActive(!pass_->HasPremium());
    m_panel->ClaimBtn->Object()->SetActive(pass_->HasPremium());
    RefreshClaim();
}
void BattlePassPanel::RefreshClaim() { m_panel->ClaimBtn->SetInteractable(pass_ && pass_->CanClaimAny()); }

BattlePassItem* BattlePassPanel::RowOf(size_t level) const {
    return static_cast<BattlePassItem*>(m_panel->BattlePassListAdapter->GetItem(int(pass_->Levels().size() - 1 - level)));
}

Routine BattlePassPanel::JumpItem(int level) {
    if (level < 1 || size_t(level) > pass_->Levels().size()) level = 1;
    co_await Milliseconds(50);  // the list knows its height by then
    m_panel->MainSRct->ScrollTo(*RowOf(size_t(level - 1))->gameObject(), 0.5f);
}

// ---------------------------------------------------------------- buying and claiming
void BattlePassPanel::OnClickLevelBuyBtn() {
    const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(pass_->look.shopId);
    if (!item) return;
    Ask<IAnalytics>().EventOfDay(FillText(Const::IAP_S, item->ShopId()));
    ShopModel::Inst()->Buy(*item, "BattlePassPanel", {this, [this](bool) { RefreshData(); }});
}

// From the lowest level up, one gift a second. Chests open over the panel, so they wait for the end; who leaves before finds
// them unclaimed.
Routine BattlePassPanel::ClaimAll() {
    m_panel->ClaimBtn->SetInteractable(false);
    m_panel->MaskGo->SetActive(true);
    std::vector<std::pair<size_t, BattlePass::Track>> chests;
    for (size_t i = 0; i < pass_->Levels().size(); ++i) {
        for (BattlePass::Track track : {BattlePass::Free, BattlePass::Premium}) {
            const BattlePass::Level& level = pass_->Levels()[i];
            if (!pass_->CanClaim(level, track)) continue;
            JumpItem(level.lv);
            if (PlayerModel::IsChestReward(int(level.rewards[track].GetPropId()))) {
                chests.emplace_back(i, track);
                RowOf(i)->PlayGetAnim(track);
            } else {
                RowOf(i)->Claim(track);
            }
            co_await Seconds(1);
        }
    }
    for (auto [level, track] : chests) pass_->Claim(pass_->Levels()[level], track);
    m_panel->MaskGo->SetActive(false);
    RefreshData();
}

// What builds the town flies from its row into the head.
void BattlePassPanel::AddTownBattlePassRewardItem(const EventArgs& args) {
    GameObject* gift = m_panel->RewardMoveGo->Clone(m_panel->RewardMoveGo->Parent());
    gift->Get<Image>()->SetSprite(args.Get<std::string>(0));
    gift->SetPosition(args.Get<Vector3>(1));
    gift->SetActive(true);
    Tweens::Move(gift, m_panel->RewardMoveTrans->Position(), 0.5f).SetDelay(0.2f).OnComplete({gift, [gift] { gift->Destroy(); }});
}

void BattlePassPanel::Close() {
    claimAllRoutine.Stop();
    EvtDispatcher::Trigger(Events::CloseBattlePassPanel);
    UIObject::Close();
}
