#pragma once
// Functions that a phone's operating system provides.
#include <string>

namespace VelmUtils::OS {
float ScreenDensity();                                              // read once, at the first call
void Toast(const std::string& message, bool longDuration = false);  // shows a message above the game for 3 or 5 seconds
}  // namespace VelmUtils::OS
