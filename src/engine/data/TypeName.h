#pragma once
// A class's name without its namespace. Panels' templates and saved records are named after their classes in this way.
#include <string_view>

template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... [with T = CFramework::FailurePanel; std::string_view = ...]"
    size_t start = text.find("T = ") + 4;
    text = text.substr(start, text.find_first_of(";]", start) - start);
    size_t colon = text.rfind(':');
    return colon == std::string_view::npos ? text : text.substr(colon + 1);
}
