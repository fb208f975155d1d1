#include "minigames/mergegems/MergeGemNodeCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/TweenPlayer.h"
#include "minigames/mergegems/BoardCells.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(MergeGemNodeCom, Component, m_tipsImage, m_redPoint, m_redPoint_money, m_newBox, m_text, m_box, m_anim)

void MergeGemNodeCom::Awake() {
    MergeGemSystem::Inst().Register(this);
    if (Service<ITutorials>().HasFinishVipAdTutorial()) return;
    Object()->SetActive(false);
    EvtDispatcher::AddListener(Events::OnTutorialFinish, {this, &MergeGemNodeCom::OnTutorialFinish}, true);
}

void MergeGemNodeCom::OnTutorialFinish() {
    if (Object()->ActiveSelf() || !Service<ITutorials>().HasFinishVipAdTutorial()) return;
    Object()->SetActive(true);
    ChangeState(State::Exclaim, 0);
}

void MergeGemNodeCom::ChangeState(State state, int Num) {
    m_redPoint->SetActive(state == State::Exclaim);
    m_tipsImage->SetActive(state == State::Box);
    m_redPoint_money->SetActive(state == State::Reward);
    if (state == State::Box) m_text->SetText(std::to_string(Num));
    if (state != State::None) return m_anim->Play();
    m_anim->Pause();
    m_anim->Object()->SetLocalAngles(Vector3(0));
}

void MergeGemNodeCom::Update() {
    constexpr float Min = 0.1f;
    m_box->SetFillAmount(std::max(MergeGemSystem::Inst().GetGemSystemTimeCounter().CurrentTimePercent(), Min));
}

void MergeGemNodeCom::GetNewBox(int boxCount, int extraId) {
    constexpr int Max = 3;
    if (!Object()->ActiveInHierarchy()) return;
    for (int i = 0; i < std::min(boxCount, Max); ++i) CreateNewBox(extraId);
}

// A box appears in the middle of the screen and moves into the button.
Routine MergeGemNodeCom::CreateNewBox(int extraId) {
    GameObject* box = m_newBox->Clone(Object());
    Ref<GameObject> made = box;
    if (std::string festive = extraId > 0 ? HolidayBox(extraId) : ""; !festive.empty()) Need<Image>(box)->SetSprite(festive);
    Random& random = Random::Shared();
    const Canvas* screen = Object()->GetInParent<Canvas>();
    Vector3 middle = screen ? screen->Object()->Position() : Vector3(0);
    float right = random.Range(-0.2f, 0.2f), up = random.Range(-0.2f, 0.2f);
    box->SetPosition(middle + Vector3(right, up, 0));
    co_await Seconds(0.05f);
    if (!made) co_return;
    box->SetActive(true);
    Tweens::Move(box, Object()->Position(), 0.7f).SetEase(Ease::InBack).SetDelay(0.6f);
    Tweens::Scale(box, 0.4f, 0.5f).SetDelay(0.9f);
    co_await Seconds(1.5f);
    if (made) made->Destroy();
}
