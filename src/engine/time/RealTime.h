#pragma once
// How long it is since the last look, also when the machine slept meanwhile. The uptime tells of that, except in a guest system whose host
// slept: there only the date runs ahead. So it does when somebody puts a wrong one right, and the game goes on to the new day as well.
#include <utility>

class RealTime {
public:
    RealTime(double uptime, double date) : uptime_(uptime), ahead_(date - uptime) {}
    double SinceLast(double uptime, double date) {
        constexpr double Sleep = 60;  // less is a clock that is corrected by and by
        double seconds = uptime - std::exchange(uptime_, uptime), ahead = date - uptime;
        if (ahead - ahead_ > Sleep) seconds += ahead - std::exchange(ahead_, ahead);
        return seconds;
    }

private:
    double uptime_, ahead_;  // the date's lead over the uptime
};
