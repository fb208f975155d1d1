#include "events/christmas/ChristmasMissionItem.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

class ChristmasMissionItemCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> Root{this, "Root"};
    Part<GameObject> RewardedImg{this, "Root/Done"};
    Part<Image> MainImg{this, "Root/Tile/Icon"};
    Part<Image> FillImg{this, "Root/Progress/Fill"};
    Part<Text> TittleTxt{this, "Root/Title"};
    Part<Text> ProgressTextTxt{this, "Root/Progress/Num"};
    Part<Text> NumTxt{this, "Root/Reward/Num"};
    Part<Bar> Slider{this, "Root/Progress"};
    Part<Button> ClaimBtn{this, "Root/Claim"};
    Part<Button> GoBtn{this, "Root/Go"};
};
FIELDS_OF(ChristmasMissionItemCom, PanelView)

static constexpr Vector2 Whole(680, 192);

void ChristmasMissionItem::Init(GameObject* row) {
    BaseItemAdapter::Init(row);
    m_panel = Need<ChristmasMissionItemCom>(row);
    m_panel->ClaimBtn->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtn});
    m_panel->GoBtn->OnClick().Add({this, &ChristmasMissionItem::OnClickRewardBtnDis});
}

void ChristmasMissionItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    for (GameObject* moved : {m_panel->Root.Get(), gameObject()}) Tweens::KillAll(moved);
    m_panel->Root->Rect()->SetAnchoredPosition({0, 0});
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
    m_panel->MainImg->SetSprite(_missionItem->GetBg());
    m_panel->TittleTxt->SetText(_missionItem->GetTittleStr());
    m_panel->NumTxt->SetText(_missionItem->GetRewardStr());
    OnUpdateProgress();
}

void ChristmasMissionItem::OnUpdateProgress() {
    MissionState state = _missionItem->GetMissionState();
    m_panel->ProgressTextTxt->SetText(_missionItem->GetProgressStr());
    m_panel->Slider->SetValue(_missionItem->GetProgress());
    m_panel->FillImg->SetSprite(state == MissionState::NotReady ? "ui/fill_teal" : "ui/fill_green");
    m_panel->ClaimBtn->Object()->SetActive(state == MissionState::Ready);
    m_panel->GoBtn->Object()->SetActive(state == MissionState::NotReady);
    m_panel->GoBtn->SetInteractable(_missionItem->CanGoToTarget());
    m_panel->RewardedImg->SetActive(state == MissionState::Finish && !_missionItem->ShowSpecialItem());
}

void ChristmasMissionItem::OnClickRewardBtn() {
    if (!_missionItem || _missionItem->GetMissionState() != MissionState::Ready) return;
    _missionItem->OnFinishMission(true);
    OnUpdateProgress();
    auto* mission = dynamic_cast<ChristmasMissionModel*>(_missionItem.Get());
    ChristmasMissionModel* next = mission ? mission->Successor() : nullptr;
    if (!next) return;
    UGUIListAdapter* list = ListAdapter();
    list->AddData(next, int(list->GetAllItems().size()));
    ItemAnimation();
}

// The row slides out, then the rows below it move up.
void ChristmasMissionItem::ItemAnimation() {
    constexpr float Way = 980, AnimateTime = 0.2f;
    Tweens::AnchorMove(m_panel->Root.Get(), {-Way, 0}, AnimateTime).SetEase(Ease::InSine);
    Tweens::Size(gameObject(), {Whole.x, 0}, AnimateTime).SetEase(Ease::OutSine).SetDelay(AnimateTime);
}

void ChristmasMissionItem::OnClickRewardBtnDis() {
    if (_missionItem && _missionItem->OnClickDisMissionItem()) Mgr::uiMgr()->Close<ChristmasBingoPanel>();
}

UGUIListAdapter* ChristmasMissionItem::ListAdapter() const { return Need<UGUIListAdapter>(gameObject()->Parent()); }
