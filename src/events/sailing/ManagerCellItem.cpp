#include "events/sailing/ManagerCellItem.h"

#include "core/EvtDispatcher.h"
#include "engine/scene/Need.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "models/ManagerModel.h"

void ManagerCellItem::Init(GameObject* cell) {
    BaseItemAdapter::Init(cell);
    EvtDispatcher::AddListener(Events::OnShowManagerReward, {this, &ManagerCellItem::OnShowManagerReward}, false);
}

void ManagerCellItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    m_managerModel = param.Get<ManagerModel*>();
    auto* frame = Need<Image>(gameObject());
    auto* face = Need<Image>(gameObject(), "ManagerIcon");
    face->Object()->SetActive(bool(m_managerModel));
    frame->SetSprite("ManagerAvatar/avatar_" + (m_managerModel ? m_managerModel->GetStarStr() : "add"));
    if (m_managerModel) face->SetSprite("ManagerAvatar/avatar_" + m_managerModel->GetName());
    bool isFull = SailingAdventureSystem::Inst().model.ManagerRewardFull();
    CellState state = !m_managerModel ? CellState::NullManager : isFull ? CellState::ManagerStop : CellState::ManagerWork;
    if (std::exchange(_state, state) != state) UpdateAnim();
}

void ManagerCellItem::UpdateAnim() {
    GameObject *face = Need<GameObject>(gameObject(), "ManagerIcon"), *doze = Need<GameObject>(gameObject(), "DozeNode");
    Tweens::KillAll(face);
    face->SetLocalScale({1, 1, 1});
    doze->SetActive(_state == CellState::ManagerStop);
    if (_state == CellState::ManagerWork) Tweens::Scale(face, 1.1f, 1).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
}

void ManagerCellItem::OnShowManagerReward() {
    if (!m_managerModel) return;
    auto* money = Need<Text>(gameObject(), "Money");
    GameObject* object = money->Object();
    Tweens::KillAll(object);
    money->SetText(fmt::format("+{}", SailingAdventureModel::GetEventPointRewardByManager(*m_managerModel)));
    money->SetColor({1, 1, 1, 1});
    object->Rect()->SetAnchoredPosition({0, 0});
    Tweens::AnchorMove(object, {0, 85}, 1);
    Tweens::Fade(money, 0, 0.5f).SetDelay(0.8f);
}
