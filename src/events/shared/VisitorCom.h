#pragma once
// A guest of an event world. He belongs to one building: sets off with his group, pays at its door, looks at what there is to see, and goes
// back to where he came from. Until his group's next turn he is switched off.
#include "engine/tween/Tween.h"
#include "events/shared/Visits.h"
#include "world/logistics/WorkerBaseCom.h"

class VisitorState;

class VisitorCom : public WorkerBaseCom {
    REFLECTED
public:
    // His building, which lends him a place for each round, its own or another's.
    void SetVisitorDataProvider(IVisitorDataProvider& building) { building_ = &building; }
    VisitorData* GetVisitorData();
    void RecycleVisitorData(VisitorData& data);
    BigInteger GetData() const;  // what a visit to his own building is worth

    // A round from there and back. He refuses while he is on his way; once he has left the building he may begin anew.
    bool ChangeVisitorState(Vector3 endPos);
    bool ChangeVisitorState();  // from where he stands to the end that the building gave his place
    bool CanSetOff() const;
    void GoInside();  // out of sight, and the visit ends
    void EndVisit();  // switched off until the next one

    // A ride holds him: he neither walks nor looks about. When it lets him go he isn't on his way any more, and looks about first.
    void SetPause(bool pause);
    void SetWalkingState(bool walking);
    static constexpr float HopTime = 0.4f;
    void Hop(GameObject& onto, Vector3 place, Callback<void()> onArrival = {});  // to this place on it, wherever it moves
    void Warp(Vector3 place);  // not while he is held
    void SetRandomSpeedBuff(float speed) { speed_ = speed; }
    void RandomSpeed();
    void ShowPayment(const BigInteger& paid);  // rises above him
    void TriggerAnimation(const std::string& pose);
    void PlayRandomEmoji();
    void Awake() override;

protected:
    virtual std::string AnyLook() const;  // a model

private:
    bool SetOff(const Vector3* from);
    Tween Grow(float size);
    Ref<IVisitorDataProvider> building_;
    std::shared_ptr<VisitorState> visit_;  // the last one, also when it is over
    std::string coins_;                    // the world's coins that rise when he pays: "_Aquarium"
    float coinsAbove_ = 0;
    float speed_ = 1;
};
