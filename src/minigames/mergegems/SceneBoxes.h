#pragma once
// Jewel boxes in the harbour. Tapping one puts a closed box on the jewel board. Three a day are at random places, one comes out of the
// water now and then, and some drift past.
#include "core/TimeCounter.h"
#include "engine/physics/Collider.h"

class GemBoxControlCom : public Component {
    REFLECTED
public:
    void Start() override;
    void Update() override;

private:
    void CreatFixedBox();
    void CreatDriftBox();
    void Begin();
    void OnClickGemBox();
    GameObject* Place(Vector3 at);
    // Where a box can come out of the water, as local ranges (from, to), one for each area.
    std::vector<Vector2> m_Random_x, m_Random_z;
    float driftBoxHeight = -4.4f, driftTimerSchedule = 60, driftTimer = 0;
    std::vector<Ref<GameObject>> boxes_;
    int fixedBoxNum_ = 0;
    bool isCreatFixedBox = false, canDrift = false, openDrift = true;
};

class FixedSceneBoxCom : public Component, public IOnClick {
    REFLECTED
public:
    void SetDrift();
    void Awake() override;
    void OnClick() override;

private:
    bool isDrift = false, _isClick = false;
    int _extraBoxId = 0;  // number of the box's festive look; 0 for none
};

// A box that drifts along a different path each time. It comes out of the sea, sinks at the end of the path or after a tap, and waits
// before the next path.
class DriftBoxCom : public Component, public IOnClick {
    REFLECTED
public:
    void Awake() override;
    void Update() override;
    void OnClick() override;

private:
    Vector3 MoveDirection() const;
    void Play();
    void Stop();
    void Float();
    void UpdateRandomDirection();
    void OnTutorialFinish();
    std::vector<Vector2> m_dimension_x, m_dimension_y, m_dimension_z;                    // local ranges in which a path begins
    std::vector<Vector2> m_RandomDimension_x, m_RandomDimension_y, m_RandomDimension_z;  // ranges of random changes to the direction
    Vector3 m_moveDirection{1, 1, 1}, m_startPos{0, 0, 0}, m_randomDirection{0, 0, 0};
    float m_moveSpeed = 1, m_maxDistance = 10, depth_ = 1;  // depth_: 0 when the box floats, 1 when it is under water
    TimeCounter m_GapTimer, m_randomDirctionUpdate{10, 10};
    bool m_moveState = false, IsStop = true;
};
