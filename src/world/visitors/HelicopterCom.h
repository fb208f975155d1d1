#pragma once
// A helicopter that buys two thirds of the crates in the warehouse for a video. It hovers above its pad during the offer. When the offer is
// taken, the helicopter lifts the crates off their heaps, pays for each seafood, and flies away.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "world/logistics/WareHouseCom.h"
#include "world/visitors/VipVisitorCom.h"

class HelicopterCom : public VipVisitorCom {
    REFLECTED
public:
    static constexpr float GET_CASES_PERCENT = 0.67f, HEIGHT = 15, CASES_ANIMATED_TIME = 0.2f;
    enum class State { NotReady, Ready, Work };
    State state() const { return m_state; }
    void Awake() override;
    void Start() override;
    void Update() override;
    void OnQuit() override { FinishNow(); }
    void OnPause(bool paused) override { if (paused) FinishNow(); }  // a phone may end a paused game without calling OnQuit()

protected:
    void Come() override;
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return m_state == State::Ready && m_showCD.IsFinish(); }
    BigInteger Amount() const override;

private:
    struct Group {
        SeafoodType seafood = SeafoodType::Salmon;
        std::vector<CrateClaim> crates = {};
        int count = 0, owed = 0;  // owed: the reward's number in OwedRewards
    };
    WareHouseCom* Warehouse() const;
    void Work();
    void Back();
    void Fly(std::vector<std::pair<Vector3, float>> legs, Callback<void()> onArrival);
    void SetRotor(float secondsARound);
    void SetScan(bool isOn);
    void HoverOverWarehouse();
    Routine GetCases();
    void PayFirst();
    void FinishNow();  // pays immediately for all crates that were bought
    void Rest();

    Ref<GameObject> m_helicopter, m_beginTrans, m_endTrans, m_wareHouseTrans, m_scan;
    Vector3 m_waittingPos{0, 0, 0};
    TimeCounter m_showCD{150, 60};
    State m_state = State::NotReady;
    Tween move_, turn_, rotor_;
    std::vector<Group> groups_;  // crates that are bought but not paid yet
    bool m_CDdone = false;
    float zoom_ = 1;  // the player's zoom factor, to restore it
};
