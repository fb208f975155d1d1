#include "engine/assets/ContentIndex.h"

#include <charconv>

namespace {
// The index's first line begins with this; then comes the number of bytes after that line.
constexpr std::string_view FirstLine = "tidemill content 1";

// Returns the text before the separator, and removes both from `rest`.
std::string_view Take(std::string_view& rest, char separator) {
    size_t end = rest.find(separator);
    std::string_view part = rest.substr(0, end);
    rest.remove_prefix(end == std::string_view::npos ? rest.size() : end + 1);
    return part;
}

float TakeNumber(std::string_view& line) {
    std::string_view part = Take(line, '\t');
    float number = 0;
    if (part != "0") std::from_chars(part.data(), part.data() + part.size(), number);
    return number;
}

auto KindAndName(const ContentIndex::Entry& entry) { return std::pair(entry.kind, entry.name); }
}  // namespace

bool ContentIndex::Load(const std::filesystem::path& from) {
    folder = from;
    entries.clear();
    text.clear();
    std::ifstream file(folder / "index", std::ios::binary | std::ios::ate);
    if (file) {
        text.resize(size_t(file.tellg()));
        file.seekg(0);
        file.read(text.data(), std::streamsize(text.size()));
    }
    std::string_view rest = text, first = Take(rest, '\n');
    if (!first.starts_with(FirstLine)) {
        Log::Error("there is no content index in {}", folder.string());
        return false;
    }
    size_t whole = 0, length = rest.size();
    first.remove_prefix(std::min(first.size(), FirstLine.size() + 1));
    std::from_chars(first.data(), first.data() + first.size(), whole);
    entries.reserve(size_t(std::count(rest.begin(), rest.end(), '\n')));
    while (!rest.empty()) {
        std::string_view line = Take(rest, '\n');
        Entry entry;
        entry.kind = Take(line, '\t');
        entry.name = Take(line, '\t');
        entry.file = Take(line, '\t');
        entry.size.x = TakeNumber(line);
        entry.size.y = TakeNumber(line);
        entry.seconds = TakeNumber(line);
        entry.info = line;
        if (IsInside(entry.file)) entries.push_back(entry);
        else Log::Error("the content index names a file outside its folder: {}", entry.file);
    }
    if (!std::ranges::is_sorted(entries, {}, KindAndName)) std::ranges::sort(entries, {}, KindAndName);
    if (length >= whole) return true;
    // The game doesn't start with only a part of its assets. Keep the texts, so that the player can read why in their language.
    std::erase_if(entries, [](const Entry& entry) { return entry.kind != "Localization"; });
    Log::Error("the content index in {} is incomplete: {} of {} bytes", folder.string(), length, whole);
    return false;
}

const ContentIndex::Entry* ContentIndex::Find(std::string_view kind, std::string_view name) const {
    auto found = std::ranges::lower_bound(entries, std::pair(kind, name), {}, KindAndName);
    if (found != entries.end() && found->kind == kind && found->name == name) return &*found;
    if (!IsInside(name)) Log::Error("{} \"{}\" would be outside the content folder", kind, name);
    return nullptr;
}

std::span<const ContentIndex::Entry> ContentIndex::List(std::string_view kind) const {
    auto found = std::ranges::equal_range(entries, kind, {}, &Entry::kind);
    return {found.begin(), found.end()};
}

bool ContentIndex::IsInside(std::string_view name) {
    if (name.empty() || name.front() == '/' || name.find('\0') != std::string_view::npos) return false;
    int depth = 0;
    while (!name.empty()) {
        std::string_view part = Take(name, '/');
        if (part == "..") --depth;
        else if (!part.empty() && part != ".") ++depth;
        if (depth < 0) return false;
    }
    return depth > 0;
}
