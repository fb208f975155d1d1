#pragma once
// The great tree. It grows by one stage with each full board, up to its seventh stage. A tap on it opens the bingo board.
#include <set>

#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class ChristmasAreaManagerCom : public Component, public IOnClick {
    REFLECTED
public:
    GameObject* GetChristmasTree() const { return Object()->Child(0); }
    // Shows the tree as it is after this many full boards. `isThere`: without animation, and with all earlier stages; otherwise only the
    // last stage grows. Repeated calls with the same number do nothing.
    void ShowAnim(int fullBoards, bool isThere);
    void OnClick() override;

private:
    void Play(const char* piece, const char* clip, bool isThere);
    void Grow(int fullBoards, bool isThere);
    Routine GrowLast();
    std::set<int> shown_;
};
