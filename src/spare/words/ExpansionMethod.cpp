/*
 * Switches objects on and off, compares and sums lists, turns tick counts into dates and reads the
 * corners of UI rectangles. The functions share no state. The three conversions to dates all go
 * through After(), which checks the range before it builds a DateTime. The delayed SetState()
 * leaves the change to the coroutine ChangeLater().
 */
#include "spare/words/ExpansionMethod.h"

#include "engine/text/Unicode.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

void ExpansionMethod::SetState(ObjectArg object, bool state) { object->SetActive(state); }

static Routine ChangeLater(Tracked&, Ref<GameObject> object, bool state, int milliseconds) {
    co_await Milliseconds(milliseconds);
    object->SetActive(state);
}
void ExpansionMethod::SetState(ObjectArg object, bool state, float time) {
    // The state is compared now and not again after the wait. The time is cut to whole
    // milliseconds: 0.25 s gives 250.
    if (object->ActiveSelf() != state) ChangeLater(NoOwner, static_cast<GameObject*>(object), state, int(time * 1000));
}

bool ExpansionMethod::CompareLists(std::vector<int> list1, std::vector<int> list2) {
    std::sort(list1.begin(), list1.end());
    std::sort(list2.begin(), list2.end());
    return list1 == list2;
}

int ExpansionMethod::GetTotal(const std::vector<int>& _str, int count, int addInt) {
    // For {4, 5, 6} a count of -1 gives 9 with addInt = 0 and the whole sum, 15, with addInt = 1.
    // An index past the end throws in at().
    if (count == -1) count = int(_str.size()) - 1;
    int sum = 0;
    for (int i = 0; i < count + addInt; ++i) sum += _str.at(size_t(i));
    return sum;
}

std::string ExpansionMethod::UpperFirstChar(std::string_view input) { return Unicode::UpperFirst(input); }

int64_t ExpansionMethod::NowTick() { return Clock::UtcNow().ticks; }
// The date that is `count` units of `ticksEach` ticks after `moment`.
static DateTime After(int64_t moment, int64_t count, int64_t ticksEach, DateTime::Kind kind) {
    int64_t ticks;
    // The addition runs only if the product fits. Without these checks a wrapped number could pass
    // as a valid date.
    bool isTooLarge = __builtin_mul_overflow(count, ticksEach, &ticks) || __builtin_add_overflow(ticks, moment, &ticks);
    if (isTooLarge || ticks < 0 || ticks > DateTime::MaxTicks) throw std::out_of_range("the date is outside the years 1 to 9999");
    return DateTime(ticks, kind);
}
DateTime ExpansionMethod::ToDateTime(int64_t tick) { return Clock::ToLocal(After(0, tick, 1, DateTime::Kind::Utc)); }
DateTime ExpansionMethod::ToDateFrom13Digits(int64_t tick) { return After(DateTime::UnixEpoch, tick, 10000, DateTime::Kind::Unspecified); }
DateTime ExpansionMethod::ToDateFrom10Digits(int64_t tick) {
    return After(DateTime::UnixEpoch, tick, DateTime::TicksPerSecond, DateTime::Kind::Utc);
}

std::array<Vector3, 4> ExpansionMethod::GetRectCorners(const UiRect& rect) { return rect.WorldCorners(); }
// An index outside 0 to 3 gives the nearest valid corner, so 7 gives corner 3.
Vector3 ExpansionMethod::GetRectCorner(const UiRect& rect, int index) { return rect.WorldCorners()[size_t(std::clamp(index, 0, 3))]; }
Vector3 ExpansionMethod::GetRectCenter(const UiRect& rect) {
    auto c = rect.WorldCorners();
    return (c[0] + c[1] + c[2] + c[3]) / 4.0f;
}
