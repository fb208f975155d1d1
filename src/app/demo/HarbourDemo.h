#pragma once
// What moves in the harbour until the production line takes over: belts, ships, cranes and people that only look busy. What
// the machines earn is paid as a whole, every few seconds. Nothing else may depend on this.
#include "engine/physics/Collider.h"
#include "engine/render/Model.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"
#include "models/MachineModel.h"

class ClipPlayer;
class Follower;
class NavAgent;
class Spline;
class WorldCamera;

// Evenly spaced slots that ride along a way.
class HarbourBelt : public Component {
    LISTED
public:
    void Start() override;
    void Update() override;
    GameObject* CrateAt(float position, const std::string& kind) const;  // in a slot that passes there now
    void Take(GameObject* crate);                                        // off the belt; the caller owns its fate
    bool Give(float position, GameObject* crate);                        // false while no empty slot passes

private:
    float PlaceOf(int slot) const;
    int SlotAt(float position) const;
    Ref<Spline> way_;
    int slots_ = 20;
    float speed_ = 2, start_ = 0, filled_ = 1, offset_ = 0;
    std::string crate_;
    std::vector<Ref<GameObject>> crates_;
};

class HarbourShip : public Component {
    LISTED
public:
    void OnEnable() override;

private:
    Routine Sail();
    Ref<Spline> sea_, berth_;
    Ref<GameObject> crane_;
};

class HarbourCrane : public Component {
    LISTED
public:
    void OnEnable() override { busy_ = false; }
    void Start() override;
    void Swing();

private:
    Routine Unload();
    bool busy_ = false;
};

class HarbourBob : public Component {  // rocks on the water
    LISTED
public:
    void Awake() override;
    void Update() override;

private:
    Vector3 rest_{0, 0, 0};
    Quaternion turn_{1, 0, 0, 0};
};

class HarbourHeap : public Component {
    LISTED
public:
    void Start() override;

private:
    std::string crate_;
    int count_ = 10;
    Vector3 grid_{4, 3, 5}, gap_{1.07f, 0.5f, 0.9f};  // along x, up, along z
};

// Stands there as a grey plan until it is built.
class HarbourMachine : public Component, public IWorldTap, public ICameraTargetFinder<UpgradeItemHandler> {
    LISTED
public:
    void Start() override;
    void Work(bool on);
    bool IsBuilt() const;
    MachineModel* Machine() const { return model_.Get(); }
    void OnWorldTap(Vector3 point) override;
    GameObject* GetCurrentTarget() override { return Object(); }
    ICameraTargetFinder* GetNextTarget() override { return this; }
    ICameraTargetFinder* GetPrevTarget() override { return this; }
    UpgradeItemHandler* GetData() override { return model_.Get(); }

private:
    void Show();
    Ref<MachineModel> model_;
    Ref<ClipPlayer> look_;
    Ref<GameObject> workPos_;
};

// Lies over a whole line until its wharf is built.
class HarbourCover : public Component, public IWorldTap {
    LISTED
public:
    void Start() override;
    void OnWorldTap(Vector3 point) override;
    BigInteger Price() const;

private:
    void Show();
    int wharf_ = 0;
    std::vector<Ref<GameObject>> hides_;
};

class HarbourWorker : public Component {
    LISTED
public:
    void OnEnable() override { Work(); }
    void Start() override;

private:
    Routine Work();
    Ref<HarbourBelt> belt_;
    Ref<HarbourMachine> machine_;
    float take_ = 0, give_ = 0;
    Vector3 putOff_{0, 0, 0}, home_{0, 0, 0};
    std::string raw_, done_;
};

class HarbourPorter : public Component {
    LISTED
public:
    void OnEnable() override;

private:
    Routine Carry();
    Vector3 from_{0, 0, 0}, to_{0, 0, 0};
    float wait_ = 0;
    std::string crate_;
};

// Pays what the machines earn. Over the newest one a bubble shows when the next coins come, over the next one its price.
class HarbourTrade : public Component {
    LISTED
public:
    void Start() override;
    void Update() override;
    void LateUpdate() override;

private:
    static constexpr float PayGap = 6;
    static void Pin(GameObject& bubble, GameObject* over);
    void Lead(GameObject& bubble, Ref<GameObject> HarbourTrade::*to);  // a tap on it is one on what it belongs to
    float time_ = 0;
    std::vector<Ref<HarbourMachine>> machines_;
    std::vector<Ref<HarbourCover>> halls_;
    Ref<GameObject> bubbles_, newest_, next_;
};
