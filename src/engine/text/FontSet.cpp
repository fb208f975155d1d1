#include "engine/text/FontSet.h"

#include "engine/numbers/NumberText.h"

namespace {
// The full path of a font file; empty when there is no such file.
std::filesystem::path Locate(const std::filesystem::path& path, const std::filesystem::path& list) {
    std::error_code ignored;
    if (path.is_absolute()) return std::filesystem::is_regular_file(path, ignored) ? path : std::filesystem::path();
    for (auto folder = std::filesystem::absolute(list, ignored).parent_path();; folder = folder.parent_path()) {
        if (std::filesystem::is_regular_file(folder / path, ignored)) return folder / path;
        if (folder == folder.parent_path()) return {};
    }
}

std::vector<std::pair<char32_t, char32_t>> ReadRanges(const std::string& text) {
    std::vector<std::pair<char32_t, char32_t>> ranges;
    std::stringstream parts(text);
    for (std::string part; std::getline(parts, part, ',');) {
        size_t dash = part.find('-');
        auto first = char32_t(std::stoul(part, nullptr, 16));
        ranges.emplace_back(first, dash == std::string::npos ? first : char32_t(std::stoul(part.substr(dash + 1), nullptr, 16)));
    }
    return ranges;
}

float ReadNumber(const std::string& text) {
    if (auto number = NumberText::ParseFloat(text)) return *number;
    throw std::invalid_argument(text);
}

void ReadOption(FontFile& file, const std::string& option) {
    size_t equals = option.find('=');
    if (equals == std::string::npos) throw std::invalid_argument(option);
    std::string name = option.substr(0, equals), value = option.substr(equals + 1);
    if (name == "weight") file.weight = std::stoi(value);
    else if (name == "face") file.face = std::stoi(value);
    else if (name == "scale") file.scale = ReadNumber(value);
    else if (name == "range") file.ranges = ReadRanges(value);
    else throw std::invalid_argument(option);
}
}  // namespace

FontSet FontSet::Read(const std::filesystem::path& list) {
    std::vector<FontFile> files;
    std::ifstream in(list);
    if (!in) Log::Error("The font list {} cannot be read", list.string());
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        std::stringstream words(line.substr(0, line.find('#')));
        std::string path;
        if (!(words >> path)) continue;
        FontFile file{Locate(path, list)};
        try {
            for (std::string option; words >> option;) ReadOption(file, option);
        } catch (const std::logic_error&) {
            Log::Error("{}:{}: unknown or invalid font option in \"{}\"", list.string(), number, line);
            continue;
        }
        if (file.path.empty()) Log::Warning("{}:{}: the font file {} is missing", list.string(), number, path);
        else files.push_back(std::move(file));
    }
    return FontSet(std::move(files));
}
