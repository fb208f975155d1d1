#include "events/shared/BattlePassItem.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "framework/ui/widgets/SurpButton.h"
#include "models/Texts.h"
#include "ui/dialogs/PromptPopPanel.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(BattlePassItemCom, PanelView)

void BattlePassItemCom::Awake() {
    for (auto [side, path] : {std::pair(&sides[BattlePass::Free], std::string("Normal")), std::pair(&sides[BattlePass::Premium], std::string("High"))}) {
        Bind(side->Btn, path);
        Bind(side->TitleTxt, path + "/Line/TitleTxt");
        Bind(side->IconImg, path + "/Line/Icon");
        Bind(side->ClaimImg, path + "/Claim");
        Bind(side->Glow, path + "/Glow");
    }
    Bind(HighLockImg, "High/Lock");
    Bind(UnlockTopImg, "UnlockTop");
    Bind(NormalTipGo, "NormalTipHand");
    Bind(MainSliderImg, "MainSlider/Fill");
    Bind(LevelImg, "Middle");
    Bind(MaskBtn, "Mask");
    Bind(MiddleGemNumTxt, "Middle/Num");
}

void BattlePassItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<BattlePassItemCom>();
    for (Track track : {BattlePass::Free, BattlePass::Premium})
        m_panel->sides[track].Btn->OnClick().Add({this, [this, track] {
                                                      Claim(track);
                                                      EvtDispatcher::Trigger(Events::GetBattlePassItemReward);
                                                  }});
    m_panel->sides[BattlePass::Premium].Btn->onClickDisModel().Add({this, &BattlePassItem::OnClickHighDisModel});
    m_panel->MaskBtn->OnClick().Add({this, [] { PromptPopPanel::ShowStr(Localized("BattlePass_GetRewardsLimitTip")); }});
}

void BattlePassItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    data_ = param.Get<Data>();
    const BattlePass& pass = *data_.pass;
    int reached = pass.PassLv(), place = int(data_.level) + 1;
    bool isReached = place <= reached;
    m_panel->UnlockTopImg->SetActive(place == reached);
    m_panel->MaskBtn->Object()->SetActive(!isReached);
    m_panel->HighLockImg->SetActive(!pass.HasPremium());
    m_panel->MiddleGemNumTxt->SetText(std::to_string(Level().lv));
    m_panel->LevelImg->SetSprite(isReached ? fmt::format("ui/pass_level_{}", pass.look.land) : "ui/level_grey");
    m_panel->MainSliderImg->SetSprite(fmt::format("ui/pass_way_{}", pass.look.land));
    m_panel->MainSliderImg->SetFillAmount(isReached ? 1 : place == reached + 1 ? NumberUtils::Quotient(pass.Progress(), Level().target) : 0);
    for (Track track : {BattlePass::Free, BattlePass::Premium}) ShowSide(track);
    RefreshTipHand();
}

void BattlePassItem::ShowSide(Track track) {
    const BattlePassItemCom::Side& side = m_panel->sides[track];
    RewardItem reward = Level().rewards[track];
    PropInfo prop = reward.GetPropInfo();
    std::string picture = prop.PropId == int(ePropId::TownBuildingDebris) ? fmt::format("TownAtlas/pieces_0{}", prop.GetExtNum()) : WorldGoodsPicture(prop);
    if (picture.empty()) picture = prop.GetBigIconUrl();
    side.IconImg->SetSprite(picture.empty() ? prop.GetIconUrl() : picture);
    side.TitleTxt->SetText("x" + reward.GetRewardAmountStr());
    bool isClaimed = data_.pass->IsClaimed(Level(), track), canClaim = data_.pass->CanClaim(Level(), track);
    side.ClaimImg->Object()->SetActive(isClaimed);
    side.Glow->SetActive(canClaim);
    side.Btn->SetInteractable(canClaim);
}

void BattlePassItem::RefreshTipHand() {
    bool isFirst = data_.level == 0 && TutorialModel::Inst().At(data_.pass->look.hint) == 1;
    m_panel->NormalTipGo->SetActive(isFirst && data_.pass->CanClaim(Level(), BattlePass::Free));
}

// ---------------------------------------------------------------- claiming
void BattlePassItem::Claim(Track track) {
    data_.pass->Claim(Level(), track);
    ePropId prize = Level().rewards[track].GetPropId();
    if (prize == ePropId::TownCenterBuildingUpgrade || prize == ePropId::TownBuildingDebris) {
        const Image& icon = *m_panel->sides[track].IconImg;
        EvtDispatcher::Trigger(Events::AddTownBattlePassRewardItem, {icon.SpriteName(), icon.Object()->Position()});
    }
    m_panel->sides[track].Btn->SetInteractable(false);
    PlayGetAnim(track);
    TutorialModel::Hint hint = data_.pass->look.hint;
    if (track == BattlePass::Free && TutorialModel::Inst().At(hint) == 1) TutorialModel::Inst().SetAt(hint, 2);
    RefreshTipHand();
}

void BattlePassItem::PlayGetAnim(Track track) {
    const BattlePassItemCom::Side& side = m_panel->sides[track];
    ShakeButton(track);
    side.Glow->SetActive(false);
    GameObject* stamp = side.ClaimImg->Object();
    stamp->SetActive(true);
    stamp->SetLocalScale(Vector3(3));
    side.ClaimImg->SetAlpha(0);
    Tweens::Fade(side.ClaimImg.Get(), 1, 0.1f).SetDelay(0.1f);
    Tweens::Scale(stamp, 1, 0.3f).SetDelay(0.1f);
}

void BattlePassItem::ShakeButton(Track track) { Attention::Pulse(m_panel->sides[track].Btn->Object()); }

void BattlePassItem::OnClickHighDisModel() {
    if (!data_.pass->HasPremium()) PromptPopPanel::ShowStr(Localized("BattlePass_UnlockPremiumRewardsTip"));
}
