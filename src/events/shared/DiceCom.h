#pragma once
// Two or four dice on a board. The caller chooses a face from 1 to 6 for each die; the dice play one of their prepared clips and land with
// these faces up.
//
//     float seconds = dice->Play({3, 5});   // the token sets off when they have landed
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;
class Model;

class DiceCom : public Component {
    REFLECTED
public:
    float Play(std::vector<int> faces);  // returns seconds until the dice begin to disappear; 0 without a roll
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
