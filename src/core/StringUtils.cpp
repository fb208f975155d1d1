#include "core/StringUtils.h"

#include "engine/numbers/NumberText.h"

namespace {
constexpr int MaxSteps = 26 * 26;
}  // namespace

std::string StringUtils::GetNumStr(const BigInteger& num) {
    if (num < 1000) return num.ToString();
    BigInteger leading = num, rest;
    int steps = 0;
    for (; leading >= 1000 && steps < MaxSteps; ++steps) {
        rest = leading % 1000;
        leading /= 1000;
    }
    std::string text = leading.ToString();
    if (rest >= 100) text += fmt::format(".{}", rest.ToInt() / 100);
    return text + GetSuffix(steps - 1);
}

std::string StringUtils::GetNumStr(float num) { return GetNumStr(NumberText::RoundToInt(num)); }

std::string StringUtils::GetSuffix(int scaleSymbolIndex) {
    constexpr std::string_view Symbols = "KMBTQ";
    if (scaleSymbolIndex < int(Symbols.size())) return {Symbols[size_t(scaleSymbolIndex)]};
    int letters = scaleSymbolIndex - int(Symbols.size());
    return {char('A' + std::min(letters / 26, 25)), char('a' + letters % 26)};
}
