// tidemill-robot [--content FOLDER] SCRIPT...  ("-" reads what is typed)
#include <iostream>

#include "Robot.h"

static int Play(const std::string& script, const std::string& content) {
    std::ifstream file;
    if (script != "-") {
        file.open(script);
        if (!file) {
            fmt::print(stderr, "{} can't be read\n", script);
            return 1;
        }
    }
    std::istream& lines = script == "-" ? std::cin : file;
    Robot robot(content);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            robot.Do(line);
        } catch (const std::exception& e) {
            std::fflush(stdout);
            fmt::print(stderr, "{}:{}: {}: {}\n", script, number, line, e.what());
            return 1;
        }
    }
    return 0;
}

int main(int count, char** words) {
    std::error_code error;
    std::string content = (std::filesystem::read_symlink("/proc/self/exe", error).parent_path().parent_path() / "content").string();
    std::vector<std::string> scripts;
    for (int i = 1; i < count; ++i)
        if (std::string_view(words[i]) == "--content" && i + 1 < count)
            content = words[++i];
        else
            scripts.emplace_back(words[i]);
    if (scripts.empty()) {
        fmt::print(stderr, "tidemill-robot [--content FOLDER] SCRIPT...\n");
        return 2;
    }
    int failed = 0;
    for (const std::string& script : scripts) failed += Play(script, content);
    return failed ? 1 : 0;
}
