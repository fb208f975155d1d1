#include "minigames/mergegems/SceneBoxes.h"

#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "minigames/mergegems/MergeGemsPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(GemBoxControlCom, Component, m_Random_x, m_Random_z, driftBoxHeight, driftTimerSchedule)
FIELDS_OF(FixedSceneBoxCom, Component)
FIELDS_OF(DriftBoxCom, Component, m_dimension_x, m_dimension_y, m_dimension_z, m_moveDirection, m_moveSpeed, m_maxDistance, m_RandomDimension_x,
          m_RandomDimension_y, m_RandomDimension_z)

static ChapterModel& Chapter() { return *DataStatic::player()->GetCurrentNormalChapter(); }
static void PutOnBoard(int extraId) {
    PlaySound("monopoly_bubble");
    bool successful = false;
    MergeGemSystem::Inst().AddGem(successful, GemType::Box, extraId);
}
static float RandomIn(Vector2 range) { return Random::Shared().Range(range.x, range.y); }

// ---------------------------------------------------------------- placing boxes
void GemBoxControlCom::Start() {
    Begin();
    EvtDispatcher::AddListener(Events::OnTutorialFinish, {this, &GemBoxControlCom::Begin});
    EvtDispatcher::AddListener(Events::OnClickGemBox, {this, &GemBoxControlCom::OnClickGemBox});
}

void GemBoxControlCom::Begin() {
    if (isCreatFixedBox || !DataStatic::player() || !Service<ITutorials>().HasFinishVipAdTutorial()) return;
    canDrift = true;
    driftTimer = TimeUtils::GetGameTime();
    CreatFixedBox();
}

GameObject* GemBoxControlCom::Place(Vector3 at) {
    GameObject* box = Templates::Build("FixedBox", Object());
    if (box) box->SetLocalPosition(at);
    return box;
}

void GemBoxControlCom::CreatFixedBox() {
    isCreatFixedBox = true;
    std::vector<Vector3> places;
    for (GameObject* point : Need<GameObject>(Object(), "FixedBoxPoint")->Children()) places.push_back(Object()->ToLocal(point->Position()));
    fixedBoxNum_ = Chapter().GetFixedBoxNum();
    int count = std::min(fixedBoxNum_, int(places.size()));
    for (int i = 0; i < count; ++i) {
        std::swap(places[size_t(i)], places[size_t(Random::Shared().Range(i, int(places.size())))]);
        boxes_.push_back(Place(places[size_t(i)]));
    }
}

void GemBoxControlCom::Update() {
    if (isCreatFixedBox && !DataStatic::isSceneChange() && Chapter().GetFixedBoxNum() != fixedBoxNum_) {
        bool isNewDay = Chapter().GetFixedBoxNum() > std::exchange(fixedBoxNum_, Chapter().GetFixedBoxNum());
        if (isNewDay) {
            for (Ref<GameObject>& box : std::exchange(boxes_, {}))
                if (box) box->Destroy();
            CreatFixedBox();
        }
    }
    if (canDrift && openDrift && TimeUtils::GetGameTime() - driftTimer > driftTimerSchedule) CreatDriftBox();
}

void GemBoxControlCom::CreatDriftBox() {
    constexpr float Deep = 10;
    openDrift = false;
    if (m_Random_z.empty() || m_Random_x.size() != m_Random_z.size()) return;
    size_t area = size_t(Random::Shared().Range(0, int(m_Random_z.size())));
    float x = RandomIn(m_Random_x[area]), z = RandomIn(m_Random_z[area]);
    if (GameObject* box = Place({x, driftBoxHeight - Deep, z})) Need<FixedSceneBoxCom>(box)->SetDrift();
}

void GemBoxControlCom::OnClickGemBox() {
    driftTimer = TimeUtils::GetGameTime();
    openDrift = true;
}

// ---------------------------------------------------------------- a box to tap
void FixedSceneBoxCom::Awake() {
    int season = AppStatic().OpenEasterEgg ? 1 : AppStatic().IsInChristmas ? 2 : 0;
    GameObject* looks = season ? Object()->Child(season) : nullptr;
    if (!looks) return;
    _extraBoxId = Random::Shared().Range(1, 6);
    GameObject* look = looks->Child(_extraBoxId - 1);
    if (!look) return;
    Object()->Child(0)->SetActive(false);
    looks->SetActive(true);
    look->SetActive(true);
}

void FixedSceneBoxCom::SetDrift() {
    isDrift = true;
    Tweens::LocalMove(Object(), {0, 10, 0}, 2, Tweens::Y).SetRelative().OnComplete({this, [this] {
        if (!_isClick) Tweens::LocalMove(Object(), {0, -0.2f, 0}, 2, Tweens::Y).SetRelative().SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
    }});
}

// If the board has no free slot, opens its panel so that the player sees this, and returns true.
static bool ShowsFullBoard() {
    if (!MergeGemSystem::Inst().IsFull()) return false;
    Mgr::uiMgr()->Add<MergeGemsPanel>();
    return true;
}

void FixedSceneBoxCom::OnClick() {
    if (_isClick || ShowsFullBoard()) return;
    _isClick = true;
    PutOnBoard(_extraBoxId);
    if (isDrift) EvtDispatcher::Trigger(Events::OnClickGemBox);
    else Chapter().ReduceFixedBoxNum();  // this box is one of the day's three
    Tweens::ShrinkAway(Object(), 0.5f);
}

// ---------------------------------------------------------------- a drifting box
void DriftBoxCom::Awake() {
    m_GapTimer = TimeCounter(Random::Shared().Range(0.0f, 30.0f), 0);
    Play();
    Stop();
    Float();
    if (Service<ITutorials>().HasFinishVipAdTutorial()) return;
    EvtDispatcher::AddListener(Events::OnTutorialFinish, {this, &DriftBoxCom::OnTutorialFinish});
    Object()->SetActive(false);
}

void DriftBoxCom::OnTutorialFinish() {
    if (Service<ITutorials>().HasFinishVipAdTutorial()) Object()->SetActive(true);
}

Vector3 DriftBoxCom::MoveDirection() const {
    Vector3 way = m_moveDirection + m_randomDirection;
    float length = glm::length(way);
    return length > 1e-5f ? way / length * m_moveSpeed : Vector3(0);
}

static float RandomIn(const std::vector<Vector2>& ranges) {
    return ranges.empty() ? 0 : RandomIn(ranges[size_t(Random::Shared().Range(0, int(ranges.size())))]);
}

void DriftBoxCom::Float() {
    constexpr float Time = 1, Deep = 2.4f;
    depth_ = std::clamp(depth_ + (m_moveState ? -1 : 1) * Clock::Delta() / Time, 0.0f, 1.0f);
    for (GameObject* part : Object()->Children()) {
        part->SetActive(depth_ < 1);
        part->SetLocalPosition({0, -Deep * glm::smoothstep(0.0f, 1.0f, depth_), 0});
    }
}

void DriftBoxCom::Play() {
    IsStop = false;
    float x = RandomIn(m_dimension_x), y = RandomIn(m_dimension_y), z = RandomIn(m_dimension_z);
    Object()->SetLocalPosition({x, y, z});
    m_startPos = Object()->Position();
    m_moveState = true;
    m_GapTimer.SetMaxTime(Random::Shared().Range(0.0f, 30.0f));
}

void DriftBoxCom::Stop() { m_moveState = false; }

void DriftBoxCom::Update() {
    if (IsStop) return;
    Float();
    if (!m_moveState) {
        if (depth_ < 1) return;
        m_GapTimer.Step(Clock::Delta());
        if (!m_GapTimer.IsFinish()) return;
        m_GapTimer.Reset();
        return Play();
    }
    Object()->SetPosition(Object()->Position() + MoveDirection() * Clock::Delta());
    if (glm::distance(Object()->Position(), m_startPos) > m_maxDistance) Stop();
    UpdateRandomDirection();
}

void DriftBoxCom::UpdateRandomDirection() {
    m_randomDirctionUpdate.Step(Clock::Delta());
    if (!m_randomDirctionUpdate.IsFinish()) return;
    m_randomDirctionUpdate.Reset();
    const std::vector<Vector2>* axes[] = {&m_RandomDimension_x, &m_RandomDimension_y, &m_RandomDimension_z};
    for (int i = 0; i < 3; ++i)
        if (!axes[i]->empty()) m_randomDirection[i] = RandomIn(*axes[i]);
}

void DriftBoxCom::OnClick() {
    if (!m_moveState || ShowsFullBoard()) return;
    Stop();
    PutOnBoard(0);
}
