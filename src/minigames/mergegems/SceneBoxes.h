#pragma once
// Gem boxes in the harbour: a tap on one puts a closed box on the gem board. Three lie at places that change from day to day, one
// rises out of the water now and then, and some drift past.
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
    std::vector<Vector2> m_Random_x, m_Random_z;  // where a box may rise, local: from, to; one entry for each area
    float driftBoxHeight = -4.4f, driftTimerSchedule = 60, driftTimer = 0;
    std::vector<Ref<GameObject>> boxes_;
    int lying_ = 0;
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
    int _extraBoxId = 0;  // its festive look
};

// Wanders along a new way each time. It comes up out of the sea, goes down there at the end, and waits in between.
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
    std::vector<Vector2> m_dimension_x, m_dimension_y, m_dimension_z;                             // where a way may begin, local
    std::vector<Vector2> m_RandomDimension_x, m_RandomDimension_y, m_RandomDimension_z;           // how its direction varies
    Vector3 m_moveDirection{1, 1, 1}, m_startPos{0, 0, 0}, m_randomDirection{0, 0, 0};
    float m_moveSpeed = 1, m_maxDistance = 10, under_ = 1;  // 0: it floats, 1: the sea is over it
    TimeCounter m_GapTimer, m_randomDirctionUpdate{10, 10};
    bool m_moveState = false, IsStop = true;
};
