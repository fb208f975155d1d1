#pragma once
// A ball that is thrown to a point, bounces off the ground, each time lower, rolls out and stops. It tells where it came
// down and when it passed the middle of a flight.
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "spare/geometry/Radar.h"

namespace CFramework {

class BallCom : public Component {
    REFLECTED
public:
    enum class BallState { Flying, Rolling, Stop };
    Callback<void(Vector3)> falldownCallback;
    Callback<void(Vector3)> turndownCallback;

    // A start time above 0 begins part-way through the flight.
    void FlyTo(Vector3 p, float sec, float startTime);
    void Rebound(float y);
    // The flight that a bounce would take.
    Radar GetRebound(Vector3 start, Vector3 spd, float g) const;

    BallState State() const { return m_ballState; }
    Vector3 GetTargetPos() const { return m_targetPos; }
    // Of the flight under way; 0 without one.
    float GetRadarPercent() const;
    float GetCurrentTime() const;
    float GetFullTime() const;
    float GetTimeAtY(float y) const;  // only while it flies
    float GetPathStartTime() const { return float(m_pathStartTime); }
    void Update() override;

private:
    float Flown() const;

    static constexpr float m_radius = 0.05f;  // the middle stays that far above the ground
    Vector3 m_targetPos{0};
    std::optional<Radar> m_currentPath;
    Vector3 m_lastPos{0};
    double m_pathStartTime = 0;
    Vector3 m_averSpeed{0};
    float m_timePlus = 0;
    Vector3 m_loss{0.6f, 0.7f, 0.6f};
    float GRAVITY = 10;
    int groundLayer = 0;
    BallState m_ballState = BallState::Stop;
    bool m_isTurned = false;  // the present flight has told of its middle
};

}  // namespace CFramework
