#pragma once
// A guest of an event world. He belongs to one building: sets off with his group, pays at its door, looks at what there is to see, and goes
// back to where he came from. Until his group's next turn he is switched off.
#include "events/shared/Visits.h"
#include "world/logistics/WorkerBaseCom.h"

class VisitorCom : public WorkerBaseCom {
    LISTED
public:
    void SetVisitorDataProvider(IVisitorDataProvider& building) { building_ = &building; }
    // A round from there and back. He refuses while he is on his way; once he has left the building he may begin anew.
    bool ChangeVisitorState(Vector3 endPos);
    bool ChangeVisitorState();  // from where he stands to the end that the building gave his place
    bool CanSetOff() const { return !isVisiting_; }

    // A ride holds him: he neither walks nor looks about until it lets him go.
    void SetPause(bool pause);
    void Warp(Vector3 place);  // not while he is held
    void SetRandomSpeedBuff(float speed) { speed_ = speed; }
    void TriggerAnimation(const std::string& pose);
    void PlayRandomEmoji();
    void Awake() override;

protected:
    virtual std::string AnyLook() const;  // a model

private:
    struct Trip;
    bool SetOff(const Vector3* from);
    void RandomSpeed();
    void ShowPayment();
    void EndVisit();
    Ref<IVisitorDataProvider> building_;
    std::string coins_;        // the world's coins that rise when he pays: "_Aquarium"
    float coinsAbove_ = 0;
    float speed_ = 1;
    bool isVisiting_ = false, isHeld_ = false;
};
