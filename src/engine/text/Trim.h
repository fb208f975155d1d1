#pragma once
#include <string_view>

// The text without the ASCII white space at its ends.
std::string_view Trim(std::string_view text);
