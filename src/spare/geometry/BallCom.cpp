#include "spare/geometry/BallCom.h"

#include "spare/words/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

namespace CFramework {

FIELDS_OF(BallCom, Component, m_loss, GRAVITY, groundLayer)

namespace {
constexpr float RollingSpeed2 = 0.1f;  // square of the speed below which the ball stops
constexpr float MinBounce = 0.2f;
}  // namespace

void BallCom::FlyTo(Vector3 p, float sec, float startTime) {
    bool wasMoving = m_ballState != BallState::Stop;
    m_ballState = BallState::Flying;
    m_targetPos = p;
    m_currentPath.emplace(Object()->Position(), p, std::clamp(sec, 0.01f, std::numeric_limits<float>::max()), GRAVITY);
    m_isTurned = false;
    m_pathStartTime = Clock::Now();
    m_timePlus = startTime;
    Object()->SetPosition(m_currentPath->GetPointAt(startTime));
    if (!wasMoving) m_lastPos = Object()->Position();  // if the resting ball was carried, don't count that as speed
}

void BallCom::Rebound(float y) {
    Vector3 place = Object()->Position();
    place.y = y;
    Object()->SetPosition(place);
    m_averSpeed *= m_loss;
    if (std::abs(m_averSpeed.y) < MinBounce) {
        m_currentPath.reset();
        bool isSlow = m_averSpeed.x * m_averSpeed.x + m_averSpeed.z * m_averSpeed.z < RollingSpeed2;
        m_ballState = isSlow ? BallState::Stop : BallState::Rolling;
        return;
    }
    Radar bounce = GetRebound(place, m_averSpeed, GRAVITY);
    FlyTo(bounce.GetEndPoint(), bounce.GetFullTime(), 0);
}

Radar BallCom::GetRebound(Vector3 start, Vector3 spd, float g) const {
    float t = -2 * spd.y / g;
    return Radar(start, {start.x + spd.x * t, start.y, start.z + spd.z * t}, t, g);
}

float BallCom::Flown() const { return m_timePlus + float(Clock::Now() - m_pathStartTime); }
float BallCom::GetRadarPercent() const { return m_currentPath ? Flown() / m_currentPath->GetFullTime() : 0; }
float BallCom::GetCurrentTime() const { return m_currentPath ? Flown() : 0; }
float BallCom::GetFullTime() const { return m_currentPath ? m_currentPath->GetFullTime() : 0; }
float BallCom::GetTimeAtY(float y) const { return m_currentPath.value().GetSecAroundY(y); }

void BallCom::Update() {
    float delta = Clock::Delta();
    if (m_ballState == BallState::Stop || delta == 0) return;
    GameObject& ball = *Object();
    if (m_ballState == BallState::Flying) {
        ball.SetPosition(m_currentPath->GetPointAt(Flown()));
    } else {
        ball.SetPosition(ball.Position() + Vector3(m_averSpeed.x, 0, m_averSpeed.z) * 0.9f * delta);
        if (glm::dot(m_averSpeed, m_averSpeed) < RollingSpeed2) m_ballState = BallState::Stop;
    }
    m_averSpeed = (ball.Position() - m_lastPos) / delta;
    m_lastPos = ball.Position();

    float ground = OrrinExtension::GetGroundPos(ball.Position(), groundLayer).y + m_radius;
    if (ball.Position().y < ground) {
        Rebound(ground);
        falldownCallback(ball.Position());
    }
    if (m_currentPath && !m_isTurned && m_currentPath->GetFullTime() * 0.5f <= Flown()) {
        m_isTurned = true;
        turndownCallback(ball.Position());
    }
}

}  // namespace CFramework
