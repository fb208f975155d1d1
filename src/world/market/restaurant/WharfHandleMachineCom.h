#pragma once
// The packing station at the end of a main belt. Raw crates that no machine took fall into its open box; a full one is taped up and
// waits on a rack for two, until the hoist fetches it. It stands as soon as there is a restaurant; before that, a hole swallows them.
#include "core/Kinds.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EventArgs;
class RestaurantPreInBoxCom;
class WharfModel;

class WharfHandleMachineCom : public Component {
    REFLECTED
public:
    void Init(WharfModel* wharf);  // once its wharf is built
    void Open();                   // for the restaurant's tutorial; else it opens by itself
    bool IsOpen() const { return isOpen_; }

    int GetNeedCount() const;  // the next crate after these closes the box
    static int BoxSize(int left) { return left < 2 ? 1 : left < 4 ? 3 : left < 7 ? 6 : left < 11 ? 10 : 20; }  // by what a voyage brings too much
    int WaitingBoxes() const { return int(rack_.size()); }
    GameObject* TakeBox();     // the one that waits longest; none when none does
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
