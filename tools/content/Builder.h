#pragma once
// The content build turns content/ into the folder of the game's assets, with an index of them by kind and name.
//
// For each kind of source, a file here has a function that finds the sources and adds steps. Steps run in parallel, and again if something
// that they read has changed:
//
//     static void AddSounds(Builder& builder) {
//         for (const std::string& file : builder.Find("sounds", {".ogg"}))
//             builder.Add(file, [file](Step& step) {
//                 std::string sound = step.Read(file);
//                 std::string name = Builder::NameOf(file);  // "sounds/sea/waves.ogg" is "sea/waves"
//                 step.Index({.kind = "Audio", .name = name, .file = step.Write("Audio/" + name + ".ogg", sound),
//                             .seconds = Seconds(sound)});
//             });
//     }
//     static const Kind sounds(AddSounds);
#include "engine/assets/ContentIndex.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Converts the __FILE__ of a file in tools/ to the name of a source. A step that calls Exists() with this name runs again when the file changes.
std::string OwnCode(std::string_view file);
// The line of a position in a text, from 1.
int LineAt(std::string_view text, size_t position);
// Runs work(0) to work(count - 1) on all cores. Rethrows the first exception.
void ParallelFor(size_t count, const std::function<void(size_t)>& work);

class Builder;

// A mistake in a source and its position; line 0 means the whole file. The build then fails and leaves the last good index unchanged.
struct SourceError : std::runtime_error {
    SourceError(std::string file, int line, const std::string& what) : std::runtime_error(what), file(std::move(file)), line(line) {}
    std::string file;
    int line;
};

// Several mistakes that one step has found.
struct SourceErrors : std::runtime_error {
    explicit SourceErrors(std::vector<SourceError> all) : std::runtime_error("broken sources"), all(std::move(all)) {}
    std::vector<SourceError> all;
};

// A step while it runs, on any thread. Sources are named relative to content/; "../node_modules/..." works, too.
class Step {
public:
    // Returns the bytes of a source. The step runs again when the source changes, appears or disappears.
    std::string Read(const std::string& file);
    // Like Read(), but fails if the file isn't UTF-8, or has a byte order mark or Windows line ends, because the game would take these for
    // part of its text.
    std::string ReadText(const std::string& file);
    bool Exists(const std::string& file);

    // Writes a file for the game and returns its name for the index. The name contains a hash of the bytes, so a file in use never changes.
    std::string Write(const std::string& name, std::string_view bytes);
    void Index(const ContentIndex::Entry& entry);

    [[noreturn]] static void Fail(const std::string& file, int line, const std::string& what) { throw SourceError(file, line, what); }

private:
    friend class Builder;
    struct Record;
    Step(Builder& builder, Record& record) : builder(builder), record(record) {}
    Builder& builder;
    Record& record;
};

class Builder {
public:
    using Make = std::function<void(Step&)>;

    Builder(std::filesystem::path source, std::filesystem::path out);
    ~Builder();

    // Files in a folder of content/ and its subfolders that have one of these endings, sorted.
    std::vector<std::string> Find(const std::string& folder, std::initializer_list<std::string_view> endings) const;
    // The file's path without its ending and its first folders: NameOf("templates/UI/shop/Row.xml", 2) is "shop/Row".
    static std::string NameOf(std::string_view file, int folders = 1);

    // Adds a step with a unique name. The step also runs again when `inputs` or the .cpp file that adds the step changes. `inputs` contains
    // what the step uses but doesn't read, such as names, numbers or a list of files.
    void Add(const std::string& name, Make make, const std::string& inputs = {},
             std::source_location code = std::source_location::current());

    // Runs all steps that aren't up to date. Returns false if a source is broken, and prints the mistakes to stderr.
    bool Run();

private:
    friend class Step;
    struct State;
    std::unique_ptr<State> state;
};

// Registers a function that adds steps: define a static object below the function.
struct Kind {
    explicit Kind(void (*add)(Builder&));
};
