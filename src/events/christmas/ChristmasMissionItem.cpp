#include "events/christmas/ChristmasMissionItem.h"

#include "core/EvtDispatcher.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/Texts.h"

static constexpr Vector2 Whole(680, 192);

void ChristmasMissionItem::Init(GameObject* row) {
    BaseItemAdapter::Init(row);
    Need<Button>(row, "Root/Claim")->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtn});
    Need<Button>(row, "Root/Go")->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtnDis});
}

void ChristmasMissionItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    task_ = param.Get<ChristmasMissionModel*>();
    if (!task_) return;
    GameObject* row = Need<GameObject>(gameObject(), "Root");
    Tweens::KillAll(row);
    row->Rect()->SetAnchoredPosition({0, 0});
    gameObject()->Rect()->SetSize(Whole);
    MissionState state = task_->GetMissionState();
    Need<Image>(row, "Tile/Icon")->SetSprite(task_->GetBg());
    Need<Text>(row, "Title")->SetText(task_->GetTittleStr());
    Need<Text>(row, "Progress/Num")->SetText(task_->GetProgressStr());
    Need<Bar>(row, "Progress")->SetValue(task_->GetProgress());
    Need<Image>(row, "Progress/Fill")->SetSprite(state == MissionState::NotReady ? "ui/fill_teal" : "ui/fill_green");
    Need<Text>(row, "Reward/Num")->SetText(task_->GetRewardStr());
    Need<GameObject>(row, "Claim")->SetActive(state == MissionState::Ready);
    Need<GameObject>(row, "Go")->SetActive(state == MissionState::NotReady);
    Need<Button>(row, "Go")->SetInteractable(task_->CanGoToTarget());
    Need<GameObject>(row, "Done")->SetActive(state == MissionState::Finish);
}

// The row makes room for the next task of its line.
void ChristmasMissionItem::OnClickRewardBtn() {
    constexpr float Way = 980, Time = 0.2f;
    if (!task_ || task_->GetMissionState() != MissionState::Ready) return;
    task_->OnFinishMission(true);
    GameObject* row = Need<GameObject>(gameObject(), "Root");
    Need<GameObject>(row, "Claim")->SetActive(false);
    Tweens::AnchorMove(row, {-Way, 0}, Time).SetEase(Ease::InSine).OnComplete({this, [this] {
        Tweens::Size(gameObject(), {Whole.x, 0}, Time).SetEase(Ease::OutSine).OnComplete({this, [] { EvtDispatcher::Trigger(Events::OnChristmasBingoVoucherChange); }});
    }});
}

void ChristmasMissionItem::OnClickRewardBtnDis() {
    if (task_ && task_->OnClickDisMissionItem()) Mgr::uiMgr()->Close<ChristmasBingoPanel>();
}
