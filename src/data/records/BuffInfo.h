#pragma once
// A temporary bonus, such as double income.
#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct BuffInfo {
    int Id = 0;
    int EndTime = 0;  // game time at which it ends; valid only until the game quits
    int BuffType = 0;
    int PlayTime = 0;  // Unix time at which it ends
    bool isWatch = false;
    FIELDS(Id, EndTime, BuffType, PlayTime, isWatch)
    static BuffInfo GetNew(::BuffType t, int time);
    int GetBuffType() const { return BuffType; }
    // Whether EndTime has passed; if so, clears isWatch.
    bool IsOutOfTime();
};
