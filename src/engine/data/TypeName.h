#pragma once
// A class's plain name, namespace left out: panels find their templates by it, records their keys.
#include <string_view>

template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... [with T = CFramework::MapPanel; std::string_view = ...]"
    size_t start = text.find("T = ") + 4;
    text = text.substr(start, text.find_first_of(";]", start) - start);
    size_t colon = text.rfind(':');
    return colon == std::string_view::npos ? text : text.substr(colon + 1);
}
