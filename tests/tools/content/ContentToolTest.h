#pragma once
// Runs the content tool as ./play and ./test do, but on a folder that the test fills.
#include "../Command.h"
#include "engine/assets/ContentIndex.h"

#include <gtest/gtest.h>

#include <filesystem>

class ContentToolTest : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::create_directories(root / "my content");
        Log::SetQuiet(true);
    }
    void TearDown() override {
        Log::SetQuiet(false);
        std::filesystem::remove_all(root);
    }

    void Write(const std::string& file, std::string_view text) {
        std::filesystem::path path = root / "my content" / file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << text;
    }
    void Remove(const std::string& file) { std::filesystem::remove(root / "my content" / file); }

    // Runs the tool; `said` receives everything that it prints.
    int Build() {
        std::filesystem::path tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-content";
        int status = 0;
        std::tie(status, said) = RunCommand(fmt::format("cd {} && {} 'my content' out", ShellWord(root), ShellWord(tool)));
        return status;
    }

    // The content of the asset that the game finds under this name, or "none" if the index doesn't have it.
    std::string Asset(const std::string& kind, const std::string& name) {
        ContentIndex index;
        const ContentIndex::Entry* entry = index.Load(root / "out") ? index.Find(kind, name) : nullptr;
        if (!entry) return "none";
        std::ifstream file(index.Path(*entry));
        return file ? std::string(std::istreambuf_iterator<char>(file), {}) : "no file";
    }

    int CountFiles() {
        int count = 0;
        for (auto& file : std::filesystem::recursive_directory_iterator(root / "out"))
            if (file.is_regular_file() && !file.path().filename().string().starts_with('.')) ++count;
        return count;
    }

    std::filesystem::path root = std::filesystem::temp_directory_path() / fmt::format("tidemill-content-{}", getpid());
    std::string said;
};
