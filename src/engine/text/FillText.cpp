#include "engine/text/FillText.h"

#include "engine/numbers/NumberText.h"

std::string TextValue::ToText(std::string_view format) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string>)
                return value;
            else
                return NumberText::Format(value, format);
        },
        _value);
}

std::string FillTextList(std::string_view pattern, const std::vector<TextValue>& values) {
    std::string text;
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end == std::string_view::npos) {
            text += c;
            continue;
        }
        std::string_view place = pattern.substr(i + 1, end - i - 1);
        size_t colon = std::min(place.find(':'), place.size());
        auto index = NumberText::ParseInt(place.substr(0, colon));
        if (index && size_t(*index) < values.size())
            text += values[size_t(*index)].ToText(place.substr(std::min(colon + 1, place.size())));
        else
            text += pattern.substr(i, end - i + 1);
        i = end;
    }
    return text;
}
