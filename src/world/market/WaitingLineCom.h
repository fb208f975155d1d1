#pragma once
// A queue. It calls OnTurn when the first person has arrived at the front; the code that serves them then calls Dismiss(). After
// Dismiss(false), the next person's turn comes up to Patience seconds later.
//
//     line->OnTurn = {this, [this] { Serve(*line_->First()); }};
//     line->IsServing = {this, [this] { return porter_->IsAway(); }};   // while true, Patience starts anew
//     line->Dismiss(true);                                              // the first person was served
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class WorkerBaseCom;

class WaitingLineCom : public Component {
    REFLECTED
public:
    Callback<void()> OnTurn;
    Callback<bool()> IsServing;
    static constexpr float Patience = 10;

    void SetCapacity(int count);
    int Capacity() const;
    bool Join(WorkerBaseCom& guest);  // false if the queue is full
    int Count() const { return int(guests_.size()); }
    WorkerBaseCom* First();           // null if nobody waits
    WorkerBaseCom* Dismiss(bool isServed);

    void Update() override;

private:
    void MoveUp();
    Routine Call();
    std::vector<Ref<WorkerBaseCom>> guests_;
    Routine call_;
    float waited_ = 0;
    bool isCalled_ = false;
};
