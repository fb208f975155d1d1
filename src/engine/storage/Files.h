#pragma once
// The files of the player and those that ship with the game, by one name: "Localization/en". The player's folder goes
// before the shipped one, and only it is written. A name that leads out of the folders is refused and logged.
// A full path that lies in one of the folders counts as the name in it.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Files {
public:
    explicit Files(std::string player, std::string shipped = {});

    const std::string& PlayerFolder() const { return player_; }

    std::optional<std::string> Read(std::string_view name) const;
    bool Exists(std::string_view name) const;
    bool IsFolder(std::string_view name) const;
    // Names of the files in a folder, sorted, from both places; without folders and hidden files.
    std::vector<std::string> List(std::string_view folder) const;
    // Where the file lies that Read would take; empty when there is none.
    std::string Find(std::string_view name) const;

    // Replaces the whole file in one step, also across a power cut; folders are made as needed.
    // False, with a log line: the name leads out, or the disk refuses. The old file is then untouched.
    bool Write(std::string_view name, std::string_view bytes) const;
    bool Copy(std::string_view from, std::string_view to) const;
    bool Remove(std::string_view name) const;  // of the player's folder; true when it is gone
    bool MakeFolder(std::string_view name) const;
    // Where the player's file of this name lies or would lie; empty when the name leads out.
    std::string PlayerPath(std::string_view name) const;

private:
    std::optional<std::string> NameOf(std::string_view given) const;
    std::string player_, shipped_;
};

// The same steps for a path that is known to be good. They throw std::system_error.
namespace FileSteps {
[[noreturn]] void Fail(const std::string& path);                // throws what the system said last
std::optional<std::string> ReadWhole(const std::string& path);  // none: missing, a folder, or unreadable
// Writes beside the file, flushes, then moves it over.
void Replace(const std::string& path, std::string_view bytes);
// A finished and flushed file takes the place of another, also across a power cut.
void MoveOver(const std::string& from, const std::string& to);
void MakeFolder(const std::string& path);  // with those above it
}  // namespace FileSteps
