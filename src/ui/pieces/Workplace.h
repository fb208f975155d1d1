#pragma once
// The name and the picture of a manager's workplace.
#include <string>

class ManagerModel;

struct Workplace {
    std::string name, picture;  // picture: a sprite
    static Workplace Of(ManagerModel& manager);
};
