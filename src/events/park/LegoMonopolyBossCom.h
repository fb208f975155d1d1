#pragma once
// A sea monster on the park's board. It is hidden until Born(). Then it idles with an occasional gesture, flinches when it is hit, and
// dies. The returned numbers are the lengths of the animations in seconds.
#include "core/TimeCounter.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class ClipPlayer;

class LegoMonopolyBossCom : public Component, public IOnClick {
    REFLECTED
public:
    Signal<> onClickBoss;
    void OnClick() override { onClickBoss(); }
    float Born();
    float BaseIdle();
    float Idle();
    float Hit();
    float Death();
    float GetBornTime() const;
    GameObject* Body() const { return body.Get(); }  // the hearts are shown above it
    void Awake() override;
    void Update() override;

protected:
    virtual const char* AnimationNamePrefix() const { return ""; }  // such as "Boss_Crab_{}_Animation"
    virtual std::vector<const char*> AnimationIdle() const { return {"Idle_2", "Idle_3", "Rotate"}; }

private:
    static constexpr const char *AnimationBorn = "Born", *AnimationHit = "Hit", *AnimationDeath = "Death", *AnimationBaseIdle = "Idle_1";
    std::string Clip(const char* name) const;
    float Play(const char* name);  // plays the clip, then returns to the basic idle clip
    Routine ComeToLife(float after);
    Ref<ClipPlayer> bossAnimation;
    Ref<GameObject> bossGameObject, body;
    bool Lived = false;
    TimeCounter idleTimer{8, 0};
};

class LegoBossCarbCom : public LegoMonopolyBossCom {
    REFLECTED
protected:
    const char* AnimationNamePrefix() const override { return "Boss_Crab_{}_Animation"; }
};
class LegoBossPufferCom : public LegoMonopolyBossCom {
    REFLECTED
protected:
    const char* AnimationNamePrefix() const override { return "Boss_Puffer_{}_Animation"; }
    std::vector<const char*> AnimationIdle() const override { return {"Idle_2", "Idle_3", "Idle_3", "Rotate"}; }
};
class LegoBossOctopusCom : public LegoMonopolyBossCom {
    REFLECTED
protected:
    const char* AnimationNamePrefix() const override { return "Boss_Octopus_{}_Animation"; }
};
