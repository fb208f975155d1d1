#include "engine/text/Trim.h"

std::string_view Trim(std::string_view text) {
    constexpr std::string_view Space = " \t\n\v\f\r";
    size_t start = text.find_first_not_of(Space);
    return start == std::string_view::npos ? std::string_view() : text.substr(start, text.find_last_not_of(Space) - start + 1);
}
