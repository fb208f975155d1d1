#include "engine/platform/Folders.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;

TEST(FoldersTest, FollowTheEnvironmentUnlessRelative) {
    fs::path root = fs::temp_directory_path() / fmt::format("tidemill-folders-{}", getpid());
    struct Variable {
        const char* name;
        std::string value;
    };
    std::vector<std::pair<std::string, std::optional<std::string>>> before;
    for (const Variable& v : {Variable{"HOME", root / "home"}, Variable{"XDG_DATA_HOME", root / "my data"},
                              Variable{"XDG_CACHE_HOME", "relative"}, Variable{"XDG_STATE_HOME", ""}}) {
        const char* old = std::getenv(v.name);
        before.emplace_back(v.name, old ? std::optional<std::string>(old) : std::nullopt);
        setenv(v.name, v.value.c_str(), 1);
    }
    EXPECT_EQ(Folders::Data(), root / "my data/tidemill");
    EXPECT_EQ(Folders::Cache(), root / "home/.cache/tidemill");
    EXPECT_EQ(Folders::State(), root / "home/.local/state/tidemill");
    EXPECT_TRUE(fs::is_directory(root / "my data/tidemill"));

    Folders::UseRoot(root / "test");
    EXPECT_EQ(Folders::Data(), root / "test/data");
    Folders::UseRoot({});

    for (auto& [name, value] : before)
        if (value) setenv(name.c_str(), value->c_str(), 1);
        else unsetenv(name.c_str());
    fs::remove_all(root);
}
