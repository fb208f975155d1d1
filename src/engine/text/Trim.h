#pragma once
#include <string_view>

// A text without the white space around it.
std::string_view Trim(std::string_view text);
