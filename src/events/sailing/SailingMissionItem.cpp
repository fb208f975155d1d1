#include "events/sailing/SailingMissionItem.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "framework/ui/PanelView.h"
#include "models/interfaces/IShop.h"
#include "tutorial/TutorialModel.h"

class SailingMissionItemCom : public PanelView {
    REFLECTED
public:
    Part<Image> SailingMissionItemImg{this, "."};
    Part<Image> MissionIconImg{this, "Tile/MissionIcon"};
    Part<Image> FillImg{this, "Target/Fill"};
    Part<Text> TypeTxt{this, "Type"};
    Part<Text> DescTxt{this, "Desc"};
    Part<Text> TargetTxt{this, "Target/Num"};
    Part<Text> RewardTextTxt{this, "Reward/RewardText"};
    Part<Bar> Target{this, "Target"};
    Part<Button> ClaimBtn{this, "Claim"};
    Part<GameObject> CPointImg{this, "CPointIcon"};
    Part<GameObject> Reward{this, "Reward"};
    Part<GameObject> received{this, "Received"};
    Part<GameObject> HandGo{this, "Hand"};
};
FIELDS_OF(SailingMissionItemCom, PanelView)

static const char* TaskPictureOf(SailingMissionModel::MissionTargetType target) {
    using T = SailingMissionModel::MissionTargetType;
    switch (target) {
        case T::OpenEvent: return "sailboat";
        case T::SignIn: return "calendar";
        case T::UpgradeMachine: return "machine_salmon_2";
        case T::WatchAd: return Service<IShop>().HasNoad() ? "gift" : "video";
        case T::OpenChest: return "chest_sailor";
        case T::UnlockHawaii: return "map";
        case T::GetMoney: return "coins_3";
        case T::ConsumeDiamond: return "gem";
        case T::CompleteOrder: return "Main/ic_order";
        case T::GetConstructionPoints: return "coin_village";
        default: return "worker";
    }
}

void SailingMissionItem::Init(GameObject* row) {
    BaseItemAdapter::Init(row);
    m_panel = Need<SailingMissionItemCom>(row);
    m_panel->ClaimBtn->OnClick().Add({this, &SailingMissionItem::OnClickClaim});
}

void SailingMissionItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    m_missionModel = param.Get<SailingMissionModel*>();
    if (!m_missionModel) return;
    const SailingMissionModel& mission = *m_missionModel;
    MissionState state = mission.GetMissionState();
    ShowHand(false);
    m_panel->SailingMissionItemImg->SetSprite(mission.GetBg());
    m_panel->MissionIconImg->SetSprite(TaskPictureOf(mission.GetMissionTargetType()));
    m_panel->TypeTxt->SetText(mission.GetTittleStr());
    m_panel->DescTxt->SetText(mission.GetTargetStr());
    m_panel->CPointImg->SetActive(mission.ShowSpecialItem());
    m_panel->TargetTxt->SetText(mission.GetProgressStr());
    m_panel->Target->SetValue(NumberUtils::Quotient(mission.CurrentProgress(), mission.Target()));
    m_panel->FillImg->SetSprite(state == MissionState::NotReady ? "ui/fill_teal" : "ui/fill_green");
    m_panel->RewardTextTxt->SetText(mission.GetRewardStr());
    m_panel->Target->Object()->SetActive(state != MissionState::Finish);
    m_panel->ClaimBtn->Object()->SetActive(state != MissionState::Finish);
    m_panel->received->SetActive(state == MissionState::Finish);
    m_panel->ClaimBtn->SetInteractable(state == MissionState::Ready);
}

void SailingMissionItem::ShowHand(bool isShown) { m_panel->HandGo->SetActive(isShown); }

void SailingMissionItem::OnClickClaim() {
    if (!m_missionModel || !m_missionModel->CanGetReward()) return;
    TutorialModel& tutorials = TutorialModel::Inst();
    constexpr auto hint = &TutorialInfo::OpenSailingAdventureTutorialIndex;
    if (int step = tutorials.At(hint); step == 1 || step == 2) tutorials.SetAt(hint, step + 1);
    m_missionModel->OnFinishMission(false);
    EvtDispatcher::Trigger(Events::OnSailingCoinAnim, {m_panel->Reward->Position()});
}
