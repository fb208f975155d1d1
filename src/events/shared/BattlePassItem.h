#pragma once
// A level of a pass as a row: what it brings to everybody and what to who owns the premium track, on either side of the way up.
#include "events/shared/BattlePass.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class SurpButton;

class BattlePassItemCom : public PanelView {
    LISTED
public:
    struct Side {
        Ref<SurpButton> Btn;
        Ref<Text> TitleTxt;
        Ref<Image> IconImg, ClaimImg;
        Ref<GameObject> Glow;  // while it can be claimed
    } sides[2];                // by track
    Ref<GameObject> HighLockImg, UnlockTopImg, NormalTipGo;
    Ref<Image> MainSliderImg, LevelImg;
    Ref<Button> MaskBtn;
    Ref<Text> MiddleGemNumTxt;
    void Awake() override;
};

class BattlePassItem : public BaseItemAdapter {
public:
    using Track = BattlePass::Track;
    struct Data {
        Ref<BattlePass> pass;
        size_t level;
    };
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a Data
    void Claim(Track track);
    void PlayGetAnim(Track track);  // alone, for what is paid later
    void ShakeButton(Track track);

private:
    const BattlePass::Level& Level() const { return data_.pass->Levels().at(data_.level); }
    void ShowSide(Track track);
    void RefreshTipHand();
    void OnClickHighDisModel();
    Ref<BattlePassItemCom> m_panel;
    Data data_{};
};
