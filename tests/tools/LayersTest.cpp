// The folders of src are layers. No file may include anything from a higher layer, because every change there would compile the file again.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

namespace fs = std::filesystem;

// The files that each file includes, as paths from the top folder.
static std::map<std::string, std::vector<std::string>> Includes() {
    std::map<std::string, std::vector<std::string>> all;
    for (const char* folder : {"src", "tests", "tools", "bench"})
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
            auto& included = all[entry.path().string()];
            std::ifstream text(entry.path());
            for (std::string line; std::getline(text, line);) {
                if (!line.starts_with("#include \"")) continue;
                std::string name = line.substr(10, line.find('"', 10) - 10);
                fs::path beside = entry.path().parent_path() / name;
                included.push_back((fs::exists(beside) ? beside.lexically_normal() : "src" / fs::path(name)).string());
            }
        }
    return all;
}

TEST(LayersTest, NoFileIncludesAHigherLayer) {
    const std::vector<std::string> floors{"engine", "core", "framework", "spare", "data", "models", "ui/pieces", "services", "ui/dialogs", "debug",
                                          "ui/management", "shop", "minigames", "missions", "world", "ui/hud", "tutorial", "events", "app"};
    auto floorOf = [&](const std::string& file) {
        auto floor = std::ranges::find_if(floors, [&](const std::string& folder) { return file.starts_with("src/" + folder + "/"); });
        if (floor == floors.end()) ADD_FAILURE() << file << " is in no layer: add its folder to `floors`";
        return floor - floors.begin();
    };
    int count = 0;
    for (const auto& [file, included] : Includes()) {
        if (!file.starts_with("src/") || file == "src/main.cpp") continue;  // main.cpp joins all layers
        for (const std::string& other : included) {
            ++count;
            if (floorOf(other) > floorOf(file)) ADD_FAILURE() << file << " includes " << other;
        }
    }
    EXPECT_GT(count, 1000);
}

// Records grow with every feature. Headers should only declare them (struct AquariumInfo;) and leave the #include to the .cpp file.
TEST(LayersTest, ChangedRecordsCompileFewFiles) {
    auto includes = Includes();
    std::map<std::string, std::vector<std::string>> users;
    for (const auto& [file, included] : includes)
        for (const std::string& other : included) users[other].push_back(file);
    std::vector<std::string> records = includes.at("src/data/records/EventInfo.h");  // the records that EventInfo.h includes
    records.push_back("src/data/records/PlayerInfo.h");
    for (const std::string& record : records) {
        std::vector<std::string> reached{record};
        std::set<std::string> known{record};
        for (size_t i = 0; i < reached.size(); ++i)
            for (const std::string& user : users[reached[i]])
                if (known.insert(user).second) reached.push_back(user);
        auto compiled = std::ranges::count_if(reached, [](const std::string& file) { return file.ends_with(".cpp"); });
        EXPECT_GT(compiled, 3) << record;
        EXPECT_LT(compiled, 80) << record;
    }
}
