#pragma once
// Two or four dice on a board. Who throws them has chosen the faces already; the dice fly in one of their prepared ways and end with these on top.
//
//     float seconds = dice->Play({3, 5});   // the piece sets off when they have landed
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;
class Model;

class DiceCom : public Component {
    REFLECTED
public:
    float Play(std::vector<int> faces);  // one for each die, 1 to 6. 0: nothing was thrown
    int Count() const { return int(dice_.size()); }
    void Awake() override;

private:
    Routine HideDice(float time);
    Routine PlaySound(float time);
    void Show(bool isShown);
    std::vector<Ref<Model>> dice_;
    Ref<ClipPlayer> animation_;
    Routine hiding_;
};
