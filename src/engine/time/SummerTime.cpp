#include "engine/time/SummerTime.h"

#include "engine/Context.h"

static int& Get() {
    struct State {
        int minutes = 0;
    };
    return Context::Of<State>().minutes;
}
int SummerTime::Minutes() { return Get(); }
void SummerTime::SetMinutes(int minutes) { Get() = minutes; }
