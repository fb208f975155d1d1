#include "events/sailing/SailingMissionItem.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "engine/scene/Need.h"
#include "tutorial/TutorialModel.h"

static constexpr auto Hint = &TutorialInfo::OpenSailingAdventureTutorialIndex;

static const char* PictureOf(SailingMissionModel::MissionTargetType target) {
    using T = SailingMissionModel::MissionTargetType;
    switch (target) {
        case T::OpenEvent: return "sailboat";
        case T::SignIn: return "calendar";
        case T::UpgradeMachine: return "factory";
        case T::WatchAd: return "video";
        case T::OpenChest: return "chest_sailor";
        case T::UnlockHawaii: return "map";
        case T::GetMoney: return "coins_3";
        case T::ConsumeDiamond: return "gem";
        case T::CompleteOrder: return "truck";
        case T::GetConstructionPoints: return "coin_village";
        default: return "worker";
    }
}

void SailingMissionItem::Init(GameObject* row) {
    BaseItemAdapter::Init(row);
    Need<Button>(row, "Claim")->OnClick().Add({this, &SailingMissionItem::OnClickClaim});
}

void SailingMissionItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    m_missionModel = param.Get<SailingMissionModel*>();
    if (!m_missionModel) return;
    const SailingMissionModel& mission = *m_missionModel;
    GameObject* row = gameObject();
    MissionState state = mission.GetMissionState();
    Need<Image>(row)->SetSprite(mission.GetBg());
    Need<Image>(row, "Tile/MissionIcon")->SetSprite(PictureOf(mission.GetMissionTargetType()));
    Need<Text>(row, "Type")->SetText(mission.GetTittleStr());
    Need<Text>(row, "Desc")->SetText(mission.GetTargetStr());
    Need<GameObject>(row, "CPointIcon")->SetActive(mission.ShowSpecialItem());
    Need<Text>(row, "Target/Num")->SetText(mission.GetProgressStr());
    Need<Bar>(row, "Target")->SetValue(NumberUtils::Quotient(mission.CurrentProgress(), mission.Target()));
    Need<Image>(row, "Target/Fill")->SetSprite(state == MissionState::NotReady ? "ui/fill_teal" : "ui/fill_green");
    Need<Text>(row, "Reward/RewardText")->SetText(mission.GetRewardStr());
    Need<GameObject>(row, "Claim")->SetActive(state != MissionState::Finish);
    Need<GameObject>(row, "Received")->SetActive(state == MissionState::Finish);
    Need<Button>(row, "Claim")->SetInteractable(state == MissionState::Ready);
    Need<GameObject>(row, "Hand")->SetActive(at == 0 && state == MissionState::Ready && TutorialModel::Inst().At(Hint) <= 2);
}

void SailingMissionItem::OnClickClaim() {
    if (!m_missionModel || !m_missionModel->CanGetReward()) return;
    TutorialModel& lessons = TutorialModel::Inst();
    if (int step = lessons.At(Hint); step == 1 || step == 2) lessons.SetAt(Hint, step + 1);
    m_missionModel->OnFinishMission(false);
    EvtDispatcher::Trigger(Events::OnSailingCoinAnim, {Need<GameObject>(gameObject(), "Reward")->Position()});
}
