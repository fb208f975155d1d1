#include "events/sailing/ManagerCellItem.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "framework/ui/PanelView.h"
#include "models/ManagerModel.h"

class ManagerCellItemCom : public PanelView {
    REFLECTED
public:
    Part<Image> ManagerCellItemImg{this, "."};
    Part<Image> ManagerIconImg{this, "ManagerIcon"};
    Part<Text> Money{this, "Money"};
    Part<GameObject> DozeNode{this, "DozeNode"};
};
FIELDS_OF(ManagerCellItemCom, PanelView)

void ManagerCellItem::Init(GameObject* cell) {
    BaseItemAdapter::Init(cell);
    m_panel = Need<ManagerCellItemCom>(cell);
    EvtDispatcher::AddListener(Events::OnShowManagerReward, {this, &ManagerCellItem::OnShowManagerReward});
}

void ManagerCellItem::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    m_managerModel = param.Get<ManagerModel*>();
    m_panel->ManagerIconImg->Object()->SetActive(bool(m_managerModel));
    m_panel->ManagerCellItemImg->SetSprite("ManagerAvatar/avatar_" + (m_managerModel ? m_managerModel->GetStarStr() : "add"));
    if (m_managerModel) m_panel->ManagerIconImg->SetSprite("ManagerAvatar/avatar_" + m_managerModel->GetName());
    bool isFull = SailingAdventureSystem::Inst().IsManagerRewardMax();
    CellState state = !m_managerModel ? CellState::NullManager : isFull ? CellState::ManagerStop : CellState::ManagerWork;
    if (std::exchange(_state, state) != state) UpdateAnim();
}

// Fades in the Z's above a dozing manager one after the other, then starts again.
static Tween Doze(const GameObject& signs) {
    Sequence doze;
    for (GameObject* sign : signs.Children()) {
        auto* picture = Need<Image>(sign);
        picture->SetColor({1, 1, 1, 0});
        doze.AppendPause(0.5f).Append(Tweens::Fade(picture, 1, 0.5f));
    }
    doze.AppendPause(0.8f).SetLoops(-1);
    return doze;
}

// Managers who earn points grow and shrink slowly, and so do free places, because the player can fill them.
void ManagerCellItem::UpdateAnim() {
    GameObject *place = gameObject(), *face = m_panel->ManagerIconImg->Object();
    for (GameObject* part : {place, face}) {
        Tweens::KillAll(part);
        part->SetLocalScale({1, 1, 1});
    }
    m_panel->DozeNode->SetActive(_state == CellState::ManagerStop);
    dozeSequence.Kill();
    if (_state == CellState::ManagerStop) dozeSequence = Doze(*m_panel->DozeNode);
    auto breathe = [](GameObject* part, float size) { Tweens::Scale(part, size, 1).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo); };
    if (_state == CellState::ManagerWork) breathe(face, 1.1f);
    if (_state == CellState::NullManager) breathe(place, 1.07f);  // a small factor, so that free places don't touch each other
}

void ManagerCellItem::OnShowManagerReward() {
    if (!m_managerModel) return;
    GameObject* money = m_panel->Money->Object();
    Tweens::KillAll(money);
    m_panel->Money->SetText(fmt::format("+{}", SailingAdventureSystem::Inst().GetEventPointRewardByManager(*m_managerModel)));
    m_panel->Money->SetColor({1, 1, 1, 1});
    money->Rect()->SetAnchoredPosition({0, 0});
    Tweens::AnchorMove(money, {0, 85}, 1);
    Tweens::Fade(m_panel->Money.Get(), 0, 0.5f).SetDelay(0.8f);
}
