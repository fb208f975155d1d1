#include "core/ExpansionMethod.h"

#include "engine/text/Trim.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

void ExpansionMethod::SetState(ObjectArg object, bool state) { object->SetActive(state); }

static Routine ChangeLater(Tracked&, Ref<GameObject> object, bool state, int milliseconds) {
    co_await Milliseconds(milliseconds);
    object->SetActive(state);
}
void ExpansionMethod::SetState(ObjectArg object, bool state, float time) {
    if (object->ActiveSelf() != state) ChangeLater(Process, static_cast<GameObject*>(object), state, int(time * 1000));
}

bool ExpansionMethod::CompareLists(std::vector<int> list1, std::vector<int> list2) {
    std::sort(list1.begin(), list1.end());
    std::sort(list2.begin(), list2.end());
    return list1 == list2;
}

int ExpansionMethod::GetTotal(const std::vector<int>& _str, int count, int addInt) {
    if (count == -1) count = int(_str.size()) - 1;
    int sum = 0;
    for (int i = 0; i < count + addInt; ++i) sum += _str.at(size_t(i));
    return sum;
}

std::vector<int> ExpansionMethod::GetListIntByStr(std::string_view _str, char c) {
    std::vector<int> numbers;
    while (!_str.empty()) {
        size_t end = std::min(_str.find(c), _str.size());
        std::string piece(Trim(_str.substr(0, end)));
        if (end > 0) {
            size_t read = 0;
            int number = std::stoi(piece, &read);
            if (read != piece.size()) throw std::invalid_argument(fmt::format("'{}' is no number", piece));
            numbers.push_back(number);
        }
        _str = end < _str.size() ? _str.substr(end + 1) : std::string_view();
    }
    return numbers;
}

std::string ExpansionMethod::UpperFirstChar(std::string input) {
    if (!input.empty()) input[0] = char(std::toupper(uint8_t(input[0])));
    return input;
}

int64_t ExpansionMethod::NowTick() { return Clock::UtcNow().ticks; }
static DateTime Valid(DateTime date) {
    if (date.ticks < 0 || date.ticks > DateTime::MaxTicks) throw std::out_of_range("the date lies outside the years 1 to 9999");
    return date;
}
DateTime ExpansionMethod::ToDateTime(int64_t tick) { return Clock::ToLocal(Valid(DateTime(tick, DateTime::Kind::Utc))); }
DateTime ExpansionMethod::ToDateFrom13Digits(int64_t tick) { return Valid(DateTime(DateTime::UnixEpoch + tick * 10000)); }
DateTime ExpansionMethod::ToDateFrom10Digits(int64_t tick) { return Valid(DateTime::FromUnix(tick)); }

std::array<Vector3, 4> ExpansionMethod::GetRectCorners(const UiRect& rect) { return rect.WorldCorners(); }
Vector3 ExpansionMethod::GetRectCorner(const UiRect& rect, int index) { return rect.WorldCorners()[size_t(std::clamp(index, 0, 3))]; }
Vector3 ExpansionMethod::GetRectCenter(const UiRect& rect) {
    auto c = rect.WorldCorners();
    return (c[0] + c[1] + c[2] + c[3]) / 4.0f;
}
