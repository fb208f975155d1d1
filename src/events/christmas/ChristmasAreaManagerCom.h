#pragma once
// The great tree. It has grown by one stage for each full board, until the seventh; a tap on it opens the board.
#include <set>

#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class ChristmasAreaManagerCom : public Component, public IOnClick {
    REFLECTED
public:
    GameObject* GetChristmasTree() const { return Object()->Child(0); }
    // What this many full boards have added: at once with all before it, or so that one sees it grow. Each only once.
    void ShowAnim(int fullBoards, bool isThere);
    void OnClick() override;

private:
    void Play(const char* piece, const char* clip, bool isThere);
    void Grow(int fullBoards, bool isThere);
    Routine GrowLast();
    std::set<int> shown_;
};
