#pragma once
// The saved record of one manager: level and cards.
#include "engine/data/Fields.h"

struct ManagerInfo {
    int id = 0, lv = 0, unusedCardNum = 0, usedCardNum = 0;  // the player owns the manager once usedCardNum is above 0
    bool autoOrder = false;
    FIELDS(id, lv, unusedCardNum, usedCardNum, autoOrder)
    static ManagerInfo GetNewManagerInfo(int id, int unusedCardNum) { return {id, 0, unusedCardNum, 0, false}; }
};
