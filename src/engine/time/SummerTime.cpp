#include "engine/time/SummerTime.h"

#include "engine/Context.h"

static int& Shift() {
    struct State {
        int minutes = 0;
    };
    return Context::Of<State>().minutes;
}
int SummerTime::Minutes() { return Shift(); }
void SummerTime::SetMinutes(int minutes) { Shift() = minutes; }
