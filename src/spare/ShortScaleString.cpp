#include "spare/ShortScaleString.h"

#include "engine/numbers/NumberText.h"

namespace {
constexpr std::string_view Names[] = {
    "thousand", "million", "billion", "trillion", "quadrillion", "quintillion", "sextillion", "septillion",
    "octillion", "nonillion", "decillion", "undecillion", "duodecillion", "tredecillion", "quattuordecillion",
    "quindecillion", "sexdecillion", "septendecillion", "octodecillion", "novemdecillion", "vigintillion",
    "unvigintillion", "duovigintillion", "trevigintillion", "quattuorvigintillion", "quinvigitillion",
    "sexvigintillion", "septenvigitillion", "octovigintillion", "novemvigitillion", "trigintillion",
    "untrigintillion", "duotrigintillion", "tretrigintillion", "quattuortrigintillion", "quintrigintillion",
    "sextrigintillion", "septentrigintillion", "octotrigintillion", "novemtrigintillion", "quadragintillion",
    "unquadragintillion", "duoquadragintillion", "trequadragintillion", "quattuorquadragintillion",
    "quinquadragintillion", "sexquadragintillion", "septenquadragintillion", "octoquadragintillion",
    "novemquadragintillion", "quinquagintillion", "unquinquagintillion", "duoquinquagintillion",
    "trequinquagintillion", "quattuorquinquagintillion", "quinquinquagintillion", "sexquinquagintillion",
    "septenquinquagintillion", "octoquinquagintillion", "novemquinquagintillion", "sexagintillion",
    "unsexagintillion", "duosexagintillion", "tresexagintillion", "quattuorsexagintillion", "quinsexagintillion",
    "sexsexagintillion", "septensexagintillion", "octosexagintillion", "novemsexagintillion", "septuagintillion",
    "unseptuagintillion", "duoseptuagintillion", "treseptuagintillion", "quattuorseptuagintillion",
    "quinseptuagintillion", "sexseptuagintillion", "septenseptuagintillion", "octoseptuagintillion",
    "novemseptuagintillion", "octogintillion", "unoctogintillion", "duooctogintillion", "treoctogintillion",
    "quattuoroctogintillion", "quinoctogintillion", "sexoctogintillion", "septenoctogintillion",
    "octooctogintillion", "novemoctogintillion", "nonagintillion", "unnonagintillion", "duononagintillion",
    "trenonagintillion", "quattuornonagintillion", "quinnonagintillion", "sexnonagintillion", "septennonagintillion",
    "octononagintillion", "novemnonagintillion", "centillion"};
constexpr std::string_view Symbols[] = {"K", "M", "B", "T", "q", "Q", "s", "S", "O", "N", "D"};

template <class T>
std::string Cut(T value, int precision, const std::string& format) {
    T scale = std::pow(T(10), T(precision));
    return NumberText::Format(std::floor(value * scale) / scale, format);
}
std::string Cut(int64_t value, int, const std::string& format) { return NumberText::Format(value, format); }

template <class T>
std::string Parse(T value, int precision, T startShortScale, bool useSymbol) {
    if (value == 0) return "0";
    std::string format = std::is_integral_v<T> ? "#,#" : "#,#." + std::string(size_t(std::max(precision, 0)), '#');
    T size = value < 0 ? -value : value;
    if (size < 1000 || size < startShortScale) return Cut(value, precision, format);

    std::span<const std::string_view> words = useSymbol ? std::span<const std::string_view>(Symbols) : Names;
    size_t steps = 0;
    for (; size >= 1000 && steps < words.size(); ++steps) size /= 1000;
    return fmt::format("{} {}", Cut(value < 0 ? -size : size, precision, format), words[steps - 1]);
}
}  // namespace

std::string ShortScaleString::parseDouble(double value, int precision, double startShortScale, bool useSymbol) {
    return Parse(value, precision, startShortScale, useSymbol);
}
std::string ShortScaleString::parseFloat(float value, int precision, float startShortScale, bool useSymbol) {
    return Parse(value, precision, startShortScale, useSymbol);
}
std::string ShortScaleString::parseInt(int value, int precision, int startShortScale, bool useSymbol) {
    return Parse<int64_t>(value, precision, startShortScale, useSymbol);
}
std::string ShortScaleString::parseLong(int64_t value, int precision, int64_t startShortScale, bool useSymbol) {
    return Parse(value, precision, startShortScale, useSymbol);
}
