// The house has floors: who stands lower includes nothing from above, or a change up there compiles everything again.
#include <gtest/gtest.h>

#include <fstream>

namespace fs = std::filesystem;

TEST(FloorsTest, NobodyIncludesWhatStandsAboveHim) {
    const std::vector<std::string> floors{"engine", "core", "framework", "data", "models", "features", "app"};
    auto floorOf = [&](const std::string& folder) {
        size_t floor = size_t(std::ranges::find(floors, folder) - floors.begin());
        return std::min(floor, size_t(std::ranges::find(floors, "features") - floors.begin()) + (folder == "app"));
    };
    int count = 0;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        fs::path file = fs::relative(entry.path(), "src");
        if (!file.has_parent_path()) continue;  // main.cpp joins everything
        std::ifstream text(entry.path());
        for (std::string line; std::getline(text, line);) {
            if (!line.starts_with("#include \"")) continue;
            std::string other = line.substr(10, line.find('"', 10) - 10);
            ++count;
            if (floorOf(*fs::path(other).begin()) > floorOf(*file.begin())) ADD_FAILURE() << file << " includes " << other;
        }
    }
    EXPECT_GT(count, 1000);
}
