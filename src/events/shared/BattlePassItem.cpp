#include "events/shared/BattlePassItem.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "framework/ui/widgets/SurpButton.h"
#include "models/Texts.h"
#include "tutorial/TutorialModel.h"
#include "ui/pieces/Attention.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(BattlePassItemCom, PanelView)

void BattlePassItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<BattlePassItemCom>();
    m_panel->NormalBtn->OnClick().Add({this, &BattlePassItem::OnClickNormal});
    m_panel->HighBtn->OnClick().Add({this, &BattlePassItem::OnClickHigh});
    m_panel->HighBtn->onClickDisModel().Add({this, &BattlePassItem::OnClickHighDisModel});
    m_panel->MaskBtn->OnClick().Add({this, &BattlePassItem::OnClickMask});
}

void BattlePassItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    level_ = param.Get<PassModel*>();
    const BattlePass& pass = level_->Pass;
    int reached = pass.PassLv(), lv = level_->Lv;
    bool isReached = lv <= reached;
    m_panel->UnlockTopImg->SetActive(lv == reached);
    m_panel->MaskBtn->Object()->SetActive(!isReached);
    m_panel->HighLockImg->SetActive(!pass.HasPremium());
    m_panel->MiddleGemNumTxt->SetText(std::to_string(lv));
    m_panel->MainSliderMiddleImg->SetSprite(isReached ? fmt::format("ui/pass_level_{}", pass.look.spriteSuffix) : "ui/level_grey");
    m_panel->MainSliderSld->SetSprite(fmt::format("ui/pass_way_{}", pass.look.spriteSuffix));
    // Each level's number is in the middle of its row, so the bar to the next level begins there.
    float toNext = std::min(NumberUtils::Quotient(pass.Progress(), pass.GetNextModel().Target), 1.0f);
    m_panel->MainSliderSld->SetFillAmount(Math::Clamp01(float(reached - lv) + toNext + 0.5f));

    m_panel->NormalTitleTxt->SetText("×" + level_->FreeRewardItem.GetRewardAmountStr());
    m_panel->HighTitleTxt->SetText("×" + level_->PayRewardItem.GetRewardAmountStr());
    SetIconSprite(*m_panel->NormalIconImg, level_->FreeRewardItem);
    SetIconSprite(*m_panel->HighIconImg, level_->PayRewardItem);
    m_panel->NormalClaimImg->Object()->SetActive(level_->IsFreeGet());
    m_panel->HighClaimImg->Object()->SetActive(level_->IsPayGet());
    bool canGetFree = pass.CanClaim(*level_, false), canGetPay = pass.CanClaim(*level_, true);
    m_panel->normalAnim->SetActive(canGetFree);
    m_panel->highAnim->SetActive(canGetPay);
    m_panel->NormalBtn->SetInteractable(canGetFree);
    m_panel->HighBtn->SetInteractable(canGetPay);
    RefreshTipHand();
}

void BattlePassItem::SetIconSprite(Image& IconImg, RewardItem rewardItem) {
    PropInfo prop = rewardItem.GetPropInfo();
    std::string picture = prop.PropId == int(ePropId::TownBuildingDebris) ? fmt::format("TownAtlas/pieces_0{}", prop.GetExtNum()) : WorldGoodsPicture(prop);
    if (picture.empty()) picture = prop.GetBigIconUrl();
    IconImg.SetSprite(picture.empty() ? prop.GetIconUrl() : picture);
}

void BattlePassItem::RefreshTipHand() {
    bool isFirst = level_->Lv == 1 && TutorialModel::Inst().At(level_->Pass.look.hint) == 1;
    m_panel->NormalTipGo->SetActive(isFirst && level_->CanGetFree());
}

// ---------------------------------------------------------------- claiming
void BattlePassItem::OnClickNormal() {
    OnGetNormalReward();
    EvtDispatcher::Trigger(Events::GetBattlePassItemReward);
}
void BattlePassItem::OnClickHigh() {
    OnGetHighReward();
    EvtDispatcher::Trigger(Events::GetBattlePassItemReward);
}

void BattlePassItem::OnGetNormalReward() {
    GetReward(level_->FreeRewardItem, false);
    m_panel->NormalBtn->SetInteractable(false);
    PlayNormalGetAnim();
    if (TutorialModel::Hint hint = level_->Pass.look.hint; TutorialModel::Inst().At(hint) == 1) TutorialModel::Inst().SetAt(hint, 2);
    RefreshTipHand();
}
void BattlePassItem::OnGetHighReward() {
    GetReward(level_->PayRewardItem, true);
    m_panel->HighBtn->SetInteractable(false);
    PlayHighGetAnim();
}

// Gifts that build the town fly to the picture at the top of the panel.
void BattlePassItem::GetReward(RewardItem reward, bool isPay) {
    if (!level_->Pass.GetReward(*level_, isPay)) return;
    if (reward.ItemId != ePropId::TownCenterBuildingUpgrade && reward.ItemId != ePropId::TownBuildingDebris) return;
    const Image& icon = isPay ? *m_panel->HighIconImg : *m_panel->NormalIconImg;
    EvtDispatcher::Trigger(Events::AddTownBattlePassRewardItem, {icon.SpriteName(), icon.Object()->Position()});
}

static void PlayGetAnim(GameObject& glow, Image& stamp) {
    glow.SetActive(false);
    stamp.Object()->SetActive(true);
    stamp.Object()->SetLocalScale(Vector3(3));
    stamp.SetAlpha(0);
    Tweens::Fade(&stamp, 1, 0.1f).SetDelay(0.1f);
    Tweens::Scale(stamp.Object(), 1, 0.3f).SetDelay(0.1f);
}
void BattlePassItem::PlayNormalGetAnim() {
    ShakeButton(false);
    PlayGetAnim(*m_panel->normalAnim, *m_panel->NormalClaimImg);
}
void BattlePassItem::PlayHighGetAnim() {
    ShakeButton(true);
    PlayGetAnim(*m_panel->highAnim, *m_panel->HighClaimImg);
}
void BattlePassItem::ShakeButton(bool isHigh) { Attention::Pulse((isHigh ? m_panel->HighBtn : m_panel->NormalBtn)->Object()); }

void BattlePassItem::OnClickHighDisModel() {
    if (!level_->Pass.HasPremium()) PromptPopPanel::ShowStr(Localized("BattlePass_UnlockPremiumRewardsTip"));
}
void BattlePassItem::OnClickMask() { PromptPopPanel::ShowStr(Localized("BattlePass_GetRewardsLimitTip")); }
