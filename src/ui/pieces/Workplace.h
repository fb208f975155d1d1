#pragma once
// A manager's workplace, as players know it.
#include <string>

class ManagerModel;

struct Workplace {
    std::string name, picture;  // picture: a sprite
    static Workplace Of(ManagerModel& manager);
};
