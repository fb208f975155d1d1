#pragma once
// A manager as he is stored: his level and his cards.
#include "engine/data/Fields.h"

struct ManagerInfo {
    int id = 0, lv = 0, unusedCardNum = 0, usedCardNum = 0;  // owned once a card is used
    bool autoOrder = false;
    FIELDS(id, lv, unusedCardNum, usedCardNum, autoOrder)
    static ManagerInfo GetNewManagerInfo(int id, int unusedCardNum) { return {id, 0, unusedCardNum, 0, false}; }
};
