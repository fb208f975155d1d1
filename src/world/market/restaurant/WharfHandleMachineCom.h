#pragma once
// The packing station at the end of a main belt. Raw crates that no machine took fall into its open box. A full box is taped up and waits on a rack
// for a trolley. The rack has space for two boxes. The station appears only after the restaurant is built; before that, the crates fall into a hole.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EventArgs;
class RestaurantPreInBoxCom;
class WharfModel;

class WharfHandleMachineCom : public Component {
    REFLECTED
public:
    void Init(WharfModel* wharf);  // call it when the wharf is built
    void Open();                   // called automatically, except in the restaurant's tutorial, which calls it
    bool IsOpen() const { return isOpen_; }

    int GetNeedCount() const;  // a box closes when it has more crates than this
    // `left`: the ship's load level, minus the crates that the machines of its line take for a batch.
    static int BoxSize(int left) { return left < 2 ? 1 : left < 4 ? 3 : left < 7 ? 6 : left < 11 ? 10 : 20; }
    int WaitingBoxes() const { return int(rack_.size()); }
    GameObject* TakeBox();     // the box that has waited longest, or null
    Vector3 RackPosition() const;
    GameObject* GetChildRoot() const { return Object(); }

private:
    void TryOpen();
    void OnSeafoodRecycle(const EventArgs& args);
    RestaurantPreInBoxCom* NewBox(Vector3 place, float tilt);
    Routine AddFullBox();
    Routine SendOff(Ref<RestaurantPreInBoxCom> box);
    void PutOnRack(RestaurantPreInBoxCom& full);
    Ref<WharfModel> wharf_;
    Ref<GameObject> machine_, hole_;
    Ref<RestaurantPreInBoxCom> next_, current_;
    std::vector<Ref<GameObject>> rack_;
    SeafoodType type_ = SeafoodType::Salmon;
    bool isOpen_ = false, isChanging_ = false;
};
