#pragma once
// A visitor of an event world, who belongs to one building. Visitors set off with their group, pay at the building's door, look around, and
// return to where they came from. Between two visits, the object is inactive.
#include "engine/tween/Tween.h"
#include "events/shared/Visits.h"
#include "world/logistics/WorkerBaseCom.h"

class VisitorState;

class VisitorCom : public WorkerBaseCom {
    REFLECTED
public:
    // The visitor's building. It lends a place for each visit: one of its own, or of another building.
    void SetVisitorDataProvider(IVisitorDataProvider& building) { building_ = &building; }
    VisitorData* GetVisitorData();
    void RecycleVisitorData(VisitorData& data);
    BigInteger GetData() const;  // coins for a visit to the visitor's own building

    // Starts a visit from `endPos` and back. Returns false during a visit; a new one can start when the visitor has left the building.
    bool ChangeVisitorState(Vector3 endPos);
    bool ChangeVisitorState();  // starts from the present position, and ends at the building's end point
    bool CanSetOff() const;
    void GoInside();  // the visitor shrinks, then the visit ends
    void EndVisit();  // deactivates the visitor until the next visit

    // SetPause(true): a ride holds the visitor, who can't walk or look around. When the ride ends, also call SetWalkingState(false); then
    // the visitor looks around and walks on.
    void SetPause(bool pause);
    void SetWalkingState(bool walking);
    static constexpr float HopTime = 0.4f;
    void Hop(GameObject& onto, Vector3 place, Callback<void()> onArrival = {});  // to the position `place` in `onto`, even if that moves
    void Warp(Vector3 place);                                                    // ignored while a ride holds the visitor
    void SetRandomSpeedBuff(float speed) { speed_ = speed; }
    void RandomSpeed();
    void ShowPayment(const BigInteger& paid);  // the amount rises above the visitor
    void TriggerAnimation(const std::string& pose);
    void PlayRandomEmoji();
    void Awake() override;

protected:
    virtual std::string AnyLook() const;  // name of a random model

private:
    bool SetOff(const Vector3* from);
    Tween Grow(float size);
    Ref<IVisitorDataProvider> building_;
    std::shared_ptr<VisitorState> visit_;  // the latest visit, also after its end
    std::string coins_;                    // suffix of the coin effect's name, such as "_Aquarium"
    float coinsAbove_ = 0;
    float speed_ = 1;
};
