#include "spare/kit/JumpFishCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"

FIELDS_OF(JumpFishCom, Component, m_fish, m_magicBuffPos, m_speed)

void JumpFishCom::Init() {
    Object()->SetLocalScale(Object()->LocalScale() * 2.0f);
    m_fish->SetActive(false);
    m_defaultPos = Object()->LocalPosition();
}

void JumpFishCom::Play(GameObject* target) {
    constexpr float Half = 0.9f, High = 1.4f;
    if (target) OrrinExtension::LookAtXZ(Object(), target->Position());
    Mgr::effectMgr()->CreateEffect("JumpFishStart", m_magicBuffPos->Position(), true, 2);
    Tweens::KillAll(m_fish.Get());
    m_fish->SetLocalPosition({0, 0, -Half});
    m_fish->SetActive(true);
    Tweens::Path(m_fish.Get(), {{0, 0, -Half}, {0, High, 0}, {0, 0, Half}}, Leap(), {.orientToPath = true, .local = true}).OnComplete({this, [this] { m_fish->SetActive(false); }});
}

void JumpFishCom::StartJump(int jumpTimes, GameObject* target) {
    EndJump();
    jumping_ = Jump(jumpTimes, target);
}
void JumpFishCom::EndJump() { jumping_.Stop(); }

Routine JumpFishCom::Jump(int times, Ref<GameObject> target) {
    for (; times > 0; --times) {
        Object()->SetLocalPosition({Random::Shared().Range(-3.0f, 3.0f), m_defaultPos.y, m_defaultPos.z});
        Play(target.Get());
        co_await Seconds(Leap() + 1);
    }
}
