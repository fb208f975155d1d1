#pragma once
// A level of a pass as a row: what it brings to everybody and what to who owns the premium track, on either side of the way up.
#include "events/shared/BattlePass.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class SurpButton;

class BattlePassItemCom : public PanelView {
    LISTED
public:
    Ref<SurpButton> NormalBtn, HighBtn;
    Ref<Text> NormalTitleTxt, HighTitleTxt, MiddleGemNumTxt;
    Ref<Image> NormalIconImg, HighIconImg, NormalClaimImg, HighClaimImg, MainSliderSld, MainSliderMiddleImg;
    Ref<GameObject> normalAnim, highAnim;  // glow while it can be claimed
    Ref<GameObject> HighLockImg, UnlockTopImg, NormalTipGo;
    Ref<Button> MaskBtn;
    void Awake() override;
};

class BattlePassItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a PassModel*
    void OnGetNormalReward();
    void OnGetHighReward();
    void PlayNormalGetAnim();  // alone, for what is paid later
    void PlayHighGetAnim();
    void ShakeButton(bool isHigh);

private:
    void OnClickNormal();
    void OnClickHigh();
    void OnClickHighDisModel();
    void OnClickMask();
    void GetReward(RewardItem reward, bool isPay);
    static void SetIconSprite(Image& IconImg, RewardItem rewardItem);
    void RefreshTipHand();
    Ref<BattlePassItemCom> m_panel;
    Ref<PassModel> level_;
};
