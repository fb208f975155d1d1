#pragma once
// The settings of the build: codes, addresses, ids and keys. They are in content/settings/ and never in the code. Don't log them.
#include <string>
#include <string_view>

namespace Settings {
// The value of the line "name=value" in build.txt; empty when there is none.
const std::string& Text(std::string_view name);
// A whole settings file, such as a catalogue; empty when it is missing.
std::string Document(const std::string& name);
}  // namespace Settings
