#include "engine/numbers/NumberText.h"

#include <charconv>

#include "engine/text/Trim.h"

namespace {
constexpr int FloatDigits = 7;
constexpr int DoubleDigits = 15;

// The decimal digits of a number: 0.DIGITS times ten to the power of `point`. Zero has no digits.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    // Rounds to `count` digits; halves go up.
    void Keep(int count) {
        if (count >= int(digits.size())) return;
        bool up = count >= 0 && digits[size_t(count)] >= '5';
        digits.resize(size_t(std::max(count, 0)));
        if (up) {
            while (!digits.empty() && digits.back() == '9') digits.pop_back();
            if (digits.empty()) {
                digits = "1";
                ++point;
            } else {
                ++digits.back();
            }
        }
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        if (digits.empty()) point = 0;
    }
    void KeepDecimals(int count) { Keep(point + count); }

    char At(int place) const {  // 1 is the digit before the point, 0 the first one after it
        int i = point - place;
        return i >= 0 && i < int(digits.size()) ? digits[size_t(i)] : '0';
    }
    std::string IntegerPart() const {
        if (point <= 0) return "0";
        std::string text = digits.substr(0, size_t(point));
        text.resize(size_t(point), '0');
        return text;
    }
    std::string Fraction(int count) const {
        std::string text;
        for (int i = 0; i < count; ++i) text += At(-i);
        return text;
    }
    int Decimals() const { return std::max(int(digits.size()) - point, 0); }
};

Decimal FromWhole(int64_t value) {
    Decimal d;
    d.negative = value < 0;
    d.digits = fmt::format("{}", value < 0 ? 0 - uint64_t(value) : uint64_t(value));
    d.point = int(d.digits.size());
    while (!d.digits.empty() && d.digits.back() == '0') d.digits.pop_back();
    if (d.digits.empty()) d.point = 0;
    return d;
}

// Rounds to `precision` digits. With keepWhole, the whole part keeps all its digits.
Decimal FromFloat(double value, int precision, bool keepWhole) {
    Decimal d;
    d.negative = std::signbit(value);
    if (value == 0) return d;
    // 40 digits are enough to round correctly, and for the whole part of every float.
    std::string text = fmt::format("{:.39e}", std::abs(value));
    size_t exponent = text.find('e');
    d.digits = text.substr(0, 1) + text.substr(2, exponent - 2);
    d.point = std::stoi(text.substr(exponent + 1)) + 1;
    d.Keep(keepWhole ? std::max(precision, d.point) : precision);
    return d;
}

std::string WithCommas(const std::string& digits) {
    std::string text;
    for (size_t i = 0; i < digits.size(); ++i) {
        if (i > 0 && (digits.size() - i) % 3 == 0) text += ',';
        text += digits[i];
    }
    return text;
}

std::string Signed(const Decimal& d, std::string text) { return d.negative && !d.digits.empty() ? "-" + text : text; }

std::string Fixed(Decimal d, int decimals, bool commas) {
    d.KeepDecimals(decimals);
    std::string text = commas ? WithCommas(d.IntegerPart()) : d.IntegerPart();
    if (decimals > 0) text += "." + d.Fraction(decimals);
    return Signed(d, text);
}

std::string General(Decimal d, int precision) {
    d.Keep(precision);
    if (d.digits.empty()) return "0";
    if (d.point <= precision && d.point > -4) {
        std::string text = d.IntegerPart();
        if (d.Decimals() > 0) text += "." + d.Fraction(d.Decimals());
        return Signed(d, text);
    }
    std::string text = d.digits.substr(0, 1);
    if (d.digits.size() > 1) text += "." + d.digits.substr(1);
    int exponent = d.point - 1;
    return Signed(d, fmt::format("{}E{}{:02}", text, exponent < 0 ? '-' : '+', std::abs(exponent)));
}

// Fills a mask: 0 always shows its digit, # only a significant one, and a comma groups thousands. A point with no digits after it is left
// out. Everything else is copied.
std::string Masked(Decimal d, std::string_view mask) {
    auto isPlace = [](char c) { return c == '0' || c == '#'; };
    size_t dot = std::min(mask.find('.'), mask.size());
    std::string_view before = mask.substr(0, dot);
    std::string_view behind = mask.substr(std::min(dot + 1, mask.size()));
    d.KeepDecimals(int(std::count_if(behind.begin(), behind.end(), isPlace)));

    bool commas = before.find(',') != std::string_view::npos;
    int places = int(std::count_if(before.begin(), before.end(), isPlace));
    int shown = std::max(int(std::count_if(std::find(before.begin(), before.end(), '0'), before.end(), isPlace)), d.point);

    std::string text;
    auto put = [&](int place) {
        text += d.At(place);
        if (commas && place > 1 && place % 3 == 1) text += ',';
    };
    int place = places;
    for (char c : before) {
        if (isPlace(c)) {
            if (place == places)
                for (int more = shown; more > places; --more) put(more);
            if (place <= shown) put(place);
            --place;
        } else if (c != ',') {
            text += c;
        }
    }

    std::string fraction;
    size_t needed = 0;
    int index = 0;
    for (char c : behind) {
        fraction += isPlace(c) ? d.At(-index++) : c;
        if (c != '#' || fraction.back() != '0') needed = fraction.size();
    }
    fraction.resize(needed);
    if (!fraction.empty()) text += "." + fraction;
    return Signed(d, text);
}

std::string FormatDecimal(const Decimal& d, std::string_view format, int precision) {
    if (format.empty()) return General(d, precision);
    int count = -1;
    std::string_view digits = format.substr(1);
    if (!digits.empty() && std::from_chars(digits.data(), digits.data() + digits.size(), count).ptr != digits.data() + digits.size())
        return Masked(d, format);
    switch (format[0]) {
        case 'F': case 'f': return Fixed(d, count < 0 ? 2 : count, false);
        case 'N': case 'n': return Fixed(d, count < 0 ? 2 : count, true);
        case 'G': case 'g': return General(d, count <= 0 ? precision : count);
        default: return Masked(d, format);
    }
}

std::optional<std::string> NotFinite(double value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    return {};
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    if (!text.empty() && text.front() == '+') {
        text.remove_prefix(1);
        if (!text.empty() && text.front() == '-') return {};
    }
    // Reject the words for infinity and not-a-number, which std::from_chars accepts.
    if (text.find_first_not_of("0123456789+-.eE") != std::string_view::npos) return {};
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
}  // namespace

std::string NumberText::ToText(float value) { return Format(value, {}); }
std::string NumberText::ToText(double value) { return Format(value, {}); }

std::string NumberText::Format(float value, std::string_view format) {
    if (auto text = NotFinite(value)) return *text;
    return FormatDecimal(FromFloat(value, FloatDigits, !format.empty()), format, FloatDigits);
}

std::string NumberText::Format(double value, std::string_view format) {
    if (auto text = NotFinite(value)) return *text;
    return FormatDecimal(FromFloat(value, DoubleDigits, !format.empty()), format, DoubleDigits);
}

std::string NumberText::Format(int64_t value, std::string_view format) {
    return FormatDecimal(FromWhole(value), format, 19);
}

std::optional<int> NumberText::ParseInt(std::string_view text) { return Parse<int>(text); }
std::optional<int64_t> NumberText::ParseLong(std::string_view text) { return Parse<int64_t>(text); }
std::optional<float> NumberText::ParseFloat(std::string_view text) { return Parse<float>(text); }
std::optional<double> NumberText::ParseDouble(std::string_view text) { return Parse<double>(text); }

int NumberText::RoundToInt(double value) { return ToInt(std::nearbyint(value)); }
double NumberText::Round(double value, int decimals) {
    double scale = std::pow(10.0, decimals);
    return std::nearbyint(value * scale) / scale;
}
int NumberText::FloorToInt(double value) { return ToInt(std::floor(value)); }
int NumberText::CeilToInt(double value) { return ToInt(std::ceil(value)); }

int NumberText::ToInt(double value) {
    if (std::isnan(value)) return 0;
    return int(std::clamp(value, double(INT32_MIN), double(INT32_MAX)));
}

int64_t NumberText::ToLong(double value) {
    if (std::isnan(value)) return 0;
    if (value >= 9223372036854775808.0) return INT64_MAX;
    return int64_t(std::max(value, -9223372036854775808.0));
}
