#pragma once
// Checks whether a text is a number, a phone number or an e-mail address. No screen needs this today.
#include "core/StringUtils.h"

namespace CFramework::StringUtils {
int GetIntNumber(std::string_view strInput);  // all digits of the text as one number; 0 when that fails
bool IsNumber(std::string_view strInput);
bool IsPhoneNumber(std::string_view strInput);
bool IsEmail(std::string_view strInput);
}  // namespace CFramework::StringUtils
