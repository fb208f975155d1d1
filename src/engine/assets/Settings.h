#pragma once
// Settings of the build: codes, addresses, ids and keys, which stand in content/settings/ and never in the code. They are not
// for the log.
#include <string>
#include <string_view>

namespace Settings {
// The value of "name=value" in build.txt; empty when there is none.
const std::string& Text(std::string_view name);
// A whole document of its own, such as a catalogue; empty when there is none.
std::string Document(const std::string& name);
}  // namespace Settings
