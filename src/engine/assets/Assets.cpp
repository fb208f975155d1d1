#include "engine/assets/Assets.h"

#include <filesystem>

#include "engine/Context.h"
#include "engine/assets/ContentIndex.h"
#include "engine/storage/Files.h"

namespace {
struct Stock {
    std::string content, player;
    ContentIndex index;
    std::set<std::string, std::less<>> missing;  // what has been logged as missing
};
Stock& TheStock() { return Context::Of<Stock>(); }

std::string PlayersOwn(std::string_view kind, std::string_view name) {
    Stock& s = TheStock();
    if (s.player.empty() || !ContentIndex::IsInside(name)) return "";
    std::string path = fmt::format("{}/{}/{}", s.player, kind, name);
    std::error_code ignored;
    return std::filesystem::is_regular_file(path, ignored) ? path : "";
}
}  // namespace

void Assets::SetFolders(std::string content, std::string player) {
    Stock& s = TheStock();
    s.content = std::move(content);
    s.player = std::move(player);
    s.missing.clear();
    s.index.Load(s.content);
}

const std::string& Assets::ContentFolder() { return TheStock().content; }

bool Assets::Exists(std::string_view kind, std::string_view name) {
    return !PlayersOwn(kind, name).empty() || TheStock().index.Exists(kind, name);
}

std::string Assets::PathOf(std::string_view kind, std::string_view name) {
    if (std::string own = PlayersOwn(kind, name); !own.empty()) return own;
    if (const auto* entry = TheStock().index.Find(kind, name)) return TheStock().index.Path(*entry);
    std::string what = fmt::format("{} '{}'", kind, name);
    if (TheStock().missing.insert(what).second) Log::Error("{} is missing", what);
    return "";
}

static std::optional<std::string> ReadFile(const std::string& path, std::string_view kind, std::string_view name) {
    if (path.empty()) return std::nullopt;
    auto text = FileSteps::ReadWhole(path);
    if (!text) Log::Error("{} '{}' can't be read", kind, name);
    return text;
}

std::optional<std::string> Assets::Read(std::string_view kind, std::string_view name) { return ReadFile(PathOf(kind, name), kind, name); }

std::optional<std::string> Assets::ReadShipped(std::string_view kind, std::string_view name) {
    const auto* entry = TheStock().index.Find(kind, name);
    return entry ? ReadFile(TheStock().index.Path(*entry), kind, name) : std::nullopt;
}

std::vector<std::string> Assets::Names(std::string_view kind) {
    std::vector<std::string> names;
    for (const auto& entry : TheStock().index.List(kind)) names.emplace_back(entry.name);
    return names;
}

float Assets::SoundLength(std::string_view name) {
    const auto* entry = TheStock().index.Find("Audio", name);
    return entry ? entry->seconds : 0;
}
