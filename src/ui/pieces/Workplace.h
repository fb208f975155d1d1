#pragma once
// Where a manager works, as the player knows it: its name and a picture.
#include <string>

class ManagerModel;

struct Workplace {
    std::string name, picture;  // a sprite
    static Workplace Of(ManagerModel& manager);
};
