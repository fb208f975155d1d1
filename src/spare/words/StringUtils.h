#pragma once
// What a text looks like: a number, the number of a telephone, an address for letters. No screen asks for one today.
#include "core/StringUtils.h"

namespace CFramework::StringUtils {
int GetIntNumber(std::string_view strInput);  // its digits alone, read as one number; 0 when that fails
bool IsNumber(std::string_view strInput);
bool IsPhoneNumber(std::string_view strInput);
bool IsEmail(std::string_view strInput);
}  // namespace CFramework::StringUtils
