#pragma once
// A temporary bonus, such as double income.
#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct BuffInfo {
    int Id = 0;
    int EndTime = 0;  // game time at which it ends
    int BuffType = 0;
    int PlayTime = 0;  // Unix time at which it ends; used only in saved games, because EndTime is valid only until the game quits
    bool isWatch = false;
    FIELDS(Id, EndTime, BuffType, PlayTime, isWatch)
    static BuffInfo GetNew(::BuffType t, int time);
    int GetBuffType() const { return BuffType; }
    float SecondsLeft() const;  // negative after the end
    void OnLoad();              // computes EndTime from PlayTime. At most two days are left
    void OnSave();              // computes PlayTime from EndTime. The game's clock stops during a pause, the calendar doesn't
    // Whether EndTime has passed; if so, clears isWatch.
    bool IsOutOfTime();
};
