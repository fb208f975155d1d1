#include "engine/assets/Settings.h"

#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/text/Trim.h"

namespace {
struct Values {
    std::map<std::string, std::string, std::less<>> values;
    Values() {
        std::istringstream lines(Settings::Document("build"));
        for (std::string line; std::getline(lines, line);) {
            size_t equals = line.find('=');
            if (line.starts_with('#') || equals == std::string::npos) continue;
            values[std::string(Trim(line.substr(0, equals)))] = Trim(line.substr(equals + 1));
        }
    }
};
}  // namespace

const std::string& Settings::Text(std::string_view name) {
    static const std::string none;
    auto& values = Context::Of<Values>().values;
    auto found = values.find(name);
    return found == values.end() ? none : found->second;
}

std::string Settings::Document(const std::string& name) { return Assets::Exists("Settings", name) ? Assets::Read("Settings", name).value_or("") : ""; }
