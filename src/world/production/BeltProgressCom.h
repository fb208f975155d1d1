#pragma once
// The number over a belt's button: how many seconds of energy it has left, or that it runs by itself.
#include "engine/scene/Object.h"

class EventArgs;
class WorldText;
enum class WharfIndex : int;

class BeltProgressCom : public Component {
    LISTED
public:
    void Awake() override;
    void Update() override;

private:
    WharfIndex Key() const;
    int line_ = 0;  // the chapter's lines count from 0
    Ref<WorldText> text_;
    Ref<GameObject> bar_;  // as long as what is left
    int shown_ = -1;
};
