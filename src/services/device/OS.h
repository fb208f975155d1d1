#pragma once
// What only the phone's own system does.
#include <string>

namespace VelmUtils::OS {
float ScreenDensity();  // as at the first question
void Toast(const std::string& message, bool longDuration = false);  // a line over the game that goes by itself
}  // namespace VelmUtils::OS
