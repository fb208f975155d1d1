#include "events/christmas/ChristmasMissionItem.h"

#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

static constexpr Vector2 Whole(680, 192);

void ChristmasMissionItem::Init(GameObject* row) {
    BaseItemAdapter::Init(row);
    Need<Button>(row, "Root/Claim")->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtn});
    Need<Button>(row, "Root/Go")->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtnDis});
}

void ChristmasMissionItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    GameObject* row = Need<GameObject>(gameObject(), "Root");
    for (GameObject* moved : {row, gameObject()}) Tweens::KillAll(moved);
    row->Rect()->SetAnchoredPosition({0, 0});
    gameObject()->Rect()->SetSize(Whole);
    if (_missionItem) _missionItem->GetUpdateAction().Remove({this, &ChristmasMissionItem::OnUpdateProgress});
    _missionItem = param.Get<ChristmasMissionModel*>();
    if (!_missionItem) return;
    _missionItem->GetUpdateAction().Add({this, &ChristmasMissionItem::OnUpdateProgress});
    UpdateView();
}
void ChristmasMissionItem::Dispose() {
    if (_missionItem) _missionItem->GetUpdateAction().Remove({this, &ChristmasMissionItem::OnUpdateProgress});
    BaseItemAdapter::Dispose();
}

void ChristmasMissionItem::UpdateView() {
    GameObject* row = Need<GameObject>(gameObject(), "Root");
    Need<Image>(row, "Tile/Icon")->SetSprite(_missionItem->GetBg());
    Need<Text>(row, "Title")->SetText(_missionItem->GetTittleStr());
    Need<Text>(row, "Reward/Num")->SetText(_missionItem->GetRewardStr());
    OnUpdateProgress();
}

void ChristmasMissionItem::OnUpdateProgress() {
    GameObject* row = Need<GameObject>(gameObject(), "Root");
    MissionState state = _missionItem->GetMissionState();
    Need<Text>(row, "Progress/Num")->SetText(_missionItem->GetProgressStr());
    Need<Bar>(row, "Progress")->SetValue(_missionItem->GetProgress());
    Need<Image>(row, "Progress/Fill")->SetSprite(state == MissionState::NotReady ? "ui/fill_teal" : "ui/fill_green");
    Need<GameObject>(row, "Claim")->SetActive(state == MissionState::Ready);
    Need<GameObject>(row, "Go")->SetActive(state == MissionState::NotReady);
    Need<Button>(row, "Go")->SetInteractable(_missionItem->CanGoToTarget());
    Need<GameObject>(row, "Done")->SetActive(state == MissionState::Finish && !_missionItem->ShowSpecialItem());
}

void ChristmasMissionItem::OnClickRewardBtn() {
    if (!_missionItem || _missionItem->GetMissionState() != MissionState::Ready) return;
    _missionItem->OnFinishMission(true);
    OnUpdateProgress();
    if (_missionItem->IsLineLastMission()) return;
    UGUIListAdapter* list = ListAdapter();
    list->AddData(_missionItem->NextModel(), int(list->GetAllItems().size()));
    ItemAnimation();
}

// It slides out, and then the rows below move up.
void ChristmasMissionItem::ItemAnimation() {
    constexpr float Way = 980, AnimateTime = 0.2f;
    Tweens::AnchorMove(Need<GameObject>(gameObject(), "Root"), {-Way, 0}, AnimateTime).SetEase(Ease::InSine);
    Tweens::Size(gameObject(), {Whole.x, 0}, AnimateTime).SetEase(Ease::OutSine).SetDelay(AnimateTime);
}

void ChristmasMissionItem::OnClickRewardBtnDis() {
    if (_missionItem && _missionItem->OnClickDisMissionItem()) Mgr::uiMgr()->Close<ChristmasBingoPanel>();
}

UGUIListAdapter* ChristmasMissionItem::ListAdapter() const { return Need<UGUIListAdapter>(gameObject()->Parent()); }
