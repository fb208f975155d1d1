#include "engine/platform/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

namespace fs = std::filesystem;

namespace {
fs::path& Root() {
    static fs::path root;
    return root;
}

fs::path Home() {
    const char* home = std::getenv("HOME");
    if (home && *home == '/') return home;
    const passwd* user = getpwuid(getuid());
    return user && user->pw_dir && *user->pw_dir == '/' ? user->pw_dir : "/tmp";
}

fs::path Open(const char* name, const char* variable, const char* usual) {
    fs::path folder;
    if (!Root().empty()) {
        folder = Root() / name;
    } else {
        // By the XDG rules, relative paths in these variables are invalid and ignored.
        const char* chosen = std::getenv(variable);
        folder = (chosen && *chosen == '/' ? fs::path(chosen) : Home() / usual) / "tidemill";
    }
    std::error_code error;
    if (fs::create_directories(folder, error)) fs::permissions(folder, fs::perms::owner_all, error);
    if (!fs::is_directory(folder, error)) Log::Error("the folder {} can't be created", folder.string());
    return folder;
}
}  // namespace

fs::path Folders::Data() { return Open("data", "XDG_DATA_HOME", ".local/share"); }
fs::path Folders::Cache() { return Open("cache", "XDG_CACHE_HOME", ".cache"); }
fs::path Folders::State() { return Open("state", "XDG_STATE_HOME", ".local/state"); }
void Folders::UseRoot(const fs::path& root) { Root() = root; }
