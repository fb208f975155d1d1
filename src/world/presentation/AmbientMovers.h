#pragma once
// Small things that move without any meaning for the game: each has one trick, and templates say where.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"
#include "engine/tween/Ease.h"

class ClipPlayer;

class Rotate : public Component {  // about the vertical axis
    REFLECTED
public:
    void Update() override;

private:
    float speed_ = 100;  // degrees a second
};

class RandomAngle : public Component {
    REFLECTED
public:
    void Rotate();  // all that hangs on it, anyhow
};

class WheelsCom : public Component {  // of a vehicle's model: they roll over the ground as it drives
    REFLECTED
public:
    void Start() override;
    void LateUpdate() override;

private:
    struct Wheel {
        Ref<GameObject> part;
        float radius;
    };
    std::vector<Wheel> wheels_;
    Vector3 last_{0, 0, 0};
    float distance_ = 0;  // metres, backwards ones taken off
};

class HauledRopeCom : public Component {  // from the hands of the figure that it hangs on to where it ended at first
    REFLECTED
public:
    void Start() override;
    void LateUpdate() override;

private:
    bool oneHand_ = false;  // over the shoulder
    std::vector<Ref<GameObject>> arms_;
    Vector3 end_{0, 0, 0};
};

class LookatFrontCom : public Component {  // looks where it is going
    REFLECTED
public:
    void Start() override;
    void Update() override;

private:
    Vector3 last_{0, 0, 0};
};

class FaceToForwardCom : public LookatFrontCom {
    REFLECTED
};

class ShowWorkerCom : public Component {  // repeats one clip as long as it can be seen
    REFLECTED
public:
    explicit ShowWorkerCom(std::string clip = "work") : clip_(std::move(clip)) {}
    void Awake() override;
    void Update() override;
    void Play(const std::string& clip);

private:
    std::string clip_;
    Ref<ClipPlayer> player_;
};

class DrillWorkerCom : public ShowWorkerCom {
    REFLECTED
public:
    DrillWorkerCom() : ShowWorkerCom("animation_drill_work") {}
};

class PickWorkerCom : public ShowWorkerCom {
    REFLECTED
public:
    PickWorkerCom() : ShowWorkerCom("animation_pick_work") {}
};

// The crowns of trees sway, each at its own pace. Its first child of this name holds the trees.
class TreeControllerCom : public Component {
    REFLECTED
public:
    void Awake() override;

private:
    Ease animCurvy = Ease::InOutSine;
    std::string treeNameStart = "Tree", leafNameContain = "leaf";
};

class AlternatelyFlashCom : public Component {  // every other lamp is lit, and then the others
    REFLECTED
public:
    void OnEnable() override;

private:
    Routine Flash();
    Ref<GameObject> GroupRoot;
    float SpaceTime = 0.5f;
};

class CableCarCom : public Component {  // cars at even distances, on and on
    REFLECTED
public:
    void Start() override;
    float StartGap() const { return m_totalTime / float(m_totalCars); }  // seconds from one to the next

private:
    Ref<GameObject> m_cableCar;
    float m_totalTime = 20, length_ = 420;
    int m_totalCars = 4;
};

class CableSingleCarCom : public Component {  // one of them: who rides in it is up to chance
    REFLECTED
public:
    void Init();
};

class SeagullCom : public Component {  // flaps and glides by turns, and cries now and then from where it is
    REFLECTED
public:
    void Awake() override;
    void OnEnable() override;
    void Update() override;
    void OnDisable() override { Hush(); }

private:
    Routine Fly();
    void Hush();
    std::vector<std::string> clips_{"fly", "glide"}, sounds_{"gull1"};
    std::vector<unsigned> voices_;
    TimeCounter cry_;
};

class ShipUvScroll : public Component {  // lets the water run along a hull
    REFLECTED
public:
    void ChangeOpen(bool open) { Open = open; }
    void Update() override;

private:
    bool Open = false;
    float m_SpeedV = -0.3f;
};

class ExclaimCom : public Component {  // a small or a large exclamation mark, for a second
    REFLECTED
public:
    void Init();
    void Play(bool IsExclaim1);
    void ForceClose() { Hide(); }

private:
    Routine Hide();
    Ref<GameObject> m_exclaim_1, m_exclaim_3;
    bool isSmallExclaim = false;  // the last one
};
