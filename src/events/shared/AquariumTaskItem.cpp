#include "events/shared/AquariumTaskItem.h"

#include "core/EvtDispatcher.h"
#include "data/records/PropInfo.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "events/shared/AquariumTaskPanel.h"
#include "events/shared/EventMission.h"
#include "framework/ui/StillPicture.h"
#include "models/Texts.h"
#include "ui/pieces/WorldGoods.h"

FIELDS_OF(AquariumTaskItemCom, PanelView)

void AquariumTaskItemCom::Show(const EventMission& mission, float progress) {
    PropInfo reward = mission.Reward();
    std::string picture = WorldGoodsPicture(reward);
    processRewardIcon->SetSprite(mission.GetTaskTargetIconPath());
    rewardIcon->SetSprite(picture.empty() ? reward.GetBigIconUrl() : picture);
    RefreshTxt(mission);
    NumTxt->SetText(mission.GetProgressStr());
    FillImg->SetSprite(mission.CanGetReward() ? "ui/fill_green" : "ui/fill_teal");
    progressBar->SetValue(progress);
}

void AquariumTaskItemCom::RefreshTxt(const EventMission& mission) {
    TaskTxt->SetText(mission.GetTaskDescribe());
    ClaimTxt->SetText(Localized("Common_ClaimRewards"));
}

void AquariumTaskItemCom::ShowComplete() {
    Tweens::KillAll(Object());
    Object()->SetLocalScale(Vector3(1));
    CFramework::SetActiveFaded(*GetRoot, true);
}

// ---------------------------------------------------------------- tile
void AquariumTaskItem::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = gameObject->Get<AquariumTaskItemCom>();
    EvtDispatcher::AddListener(Events::ChangeLanguage, {this, &AquariumTaskItem::RefreshTxt});
}

void AquariumTaskItem::RefreshTxt() {
    if (_model) m_panel->RefreshTxt(*_model);
}

void AquariumTaskItem::UpdateView(int index, const ItemValue& param) {
    BaseItemAdapter::UpdateView(index, param);
    _model = param.Get<EventMission*>();
    if (!_model) return;
    if (std::exchange(lastMissionId, _model->GetId()) != _model->GetId()) {
        opening_.Stop();
        Tweens::KillAll(gameObject());
        gameObject()->SetLocalScale(Vector3(1));
        isFinish = isPlayFinishProgressEnd = false;
        m_panel->Show(*_model, 0);
    }
    if (!_model->CanGetReward()) {
        m_panel->GetRoot->SetActive(false);
        return m_panel->Show(*_model, _model->GetProgress());
    }
    if (std::exchange(isFinish, true)) return;
    if (gameObject()->ActiveInHierarchy()) opening_ = OpenProgress();
    else Finish();
}

Routine AquariumTaskItem::OpenProgress() {
    m_panel->GetRoot->SetActive(false);
    co_await Seconds(0.2f);
    m_panel->Show(*_model, m_panel->progressBar->Value());
    Tweens::Value(m_panel->progressBar.Get(), 1, 0.3f);
    co_await Seconds(0.3f);
    Finish();
    isPlayFinishProgressEnd = true;
}

void AquariumTaskItem::Finish() {
    m_panel->Show(*_model, 1);
    m_panel->ShowComplete();
    Tweens::Scale(gameObject(), 1.04f, 0.8f).SetLoops(-1, Loop::Yoyo).SetEase(Ease::Linear);
}

void AquariumTaskItem::CheckProgress() {
    if (!isFinish || std::exchange(isPlayFinishProgressEnd, true) || !_model) return;
    opening_.Stop();
    Finish();
}

void AquariumTaskItem::OnClickItem() {
    if (_model) AquariumTaskPanel::OpenUI(*_model);
}
