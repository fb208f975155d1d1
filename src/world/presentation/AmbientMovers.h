#pragma once
// Small things that move without any meaning for the game: each has one trick, and templates say where.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;
class RawImage;

class Rotate : public Component {  // about the vertical axis
    LISTED
public:
    void Update() override;

private:
    float speed_ = 100;  // degrees a second
};

class RandomAngle : public Component {
    LISTED
public:
    void Turn();  // all that hangs on it, anyhow
};

class FaceToForwardCom : public Component {  // looks where it is going
    LISTED
public:
    void Update() override;

private:
    Vector3 last_{0, 0, 0};
};

class WorksForShowCom : public Component {  // repeats one clip as long as it can be seen
    LISTED
public:
    void Start() override;
    void Update() override;
    void Play(const std::string& clip) { clip_ = clip; }

private:
    std::string clip_ = "hammer";
    Ref<ClipPlayer> player_;
};

class TreeControllerCom : public Component {  // the crowns of all trees below it sway, each at its own pace
    LISTED
public:
    void Start() override;

private:
    std::string leafNameContain_ = "Crown";
};

class AlternatelyFlashCom : public Component {  // every other lamp is lit, and then the others
    LISTED
public:
    void OnEnable() override;

private:
    Routine Flash();
    Ref<GameObject> GroupRoot;
    float SpaceTime = 0.5f;
};

class CableCarCom : public Component {  // cars at even distances, on and on
    LISTED
public:
    void Start() override;

private:
    Ref<GameObject> m_cableCar;
    float m_totalTime = 20, length_ = 420;
    int m_totalCars = 4;
};

class SeagullCom : public Component {  // cries now and then, from where it is
    LISTED
public:
    void Awake() override;
    void Update() override;

private:
    TimeCounter cry_;
};

class LoopBackgroundControlCom : public Component {  // a picture that drifts on behind a curtain, without an end
    LISTED
public:
    void Fade(float endValue, float fadeTime);
    void Update() override;

private:
    Vector2 drift_{0.03f, 0.02f};
};

class ShipUvScroll : public Component {  // lets the water run along a hull
    LISTED
public:
    void ChangeOpen(bool index) { open_ = index; }
    void Update() override;

private:
    bool open_ = false;
    float speed_ = -0.3f;
};

class ExclaimCom : public Component {  // a small or a large exclamation mark, for a second
    LISTED
public:
    void Init();
    void Play(bool isSmall);
    void ForceClose() { Hide(); }

private:
    Routine Hide();
    Ref<GameObject> small_, big_, last_;
};
