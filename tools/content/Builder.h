#pragma once
// The content build turns content/ into the one folder that the game reads, with an index of kinds and names.
//
// Each kind has a file of its own here, with one function that finds its sources and adds a step for each piece of
// work. Steps run side by side, and again only when something they read has changed:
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

// The name of a file of tools/ as a source, from its __FILE__: a step that asks whether it exists runs again when it changes.
std::string OwnCode(std::string_view file);
// Does so many pieces of work on all cores; passes on what one of them throws.
void ParallelFor(size_t count, const std::function<void(size_t)>& work);

class Builder;

// What is wrong with a source, and where; line 0 means the file as a whole. It stops the build, and the last good
// output stays in place.
struct SourceError : std::runtime_error {
    SourceError(std::string file, int line, const std::string& what) : std::runtime_error(what), file(std::move(file)), line(line) {}
    std::string file;
    int line;
};

// The same for a step that finds several faults at once.
struct SourceErrors : std::runtime_error {
    explicit SourceErrors(std::vector<SourceError> all) : std::runtime_error("broken sources"), all(std::move(all)) {}
    std::vector<SourceError> all;
};

// One piece of work while it runs, on any thread. Sources are named relative to content/; "../node_modules/..." works.
class Step {
public:
    // The bytes of a source. The step runs again when it changes, appears or goes.
    std::string Read(const std::string& file);
    bool Exists(const std::string& file);

    // Keeps a file for the game, and returns the name to put into the index. That name holds a
    // mark of the content, so that a file in use never changes.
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

    // Files below a folder of content/ with one of these endings, at any depth, sorted.
    std::vector<std::string> Find(const std::string& folder, std::initializer_list<std::string_view> endings) const;
    // "templates/UI/shop/Row.xml" with 2 folders left out is "shop/Row".
    static std::string NameOf(std::string_view file, int folders = 1);

    // Adds a step under a name of its own. It also runs again when the .cpp file that adds it changes.
    // `inputs` is for what the step knows but doesn't read: names, numbers, a list of files.
    void Add(const std::string& name, Make make, const std::string& inputs = {},
             std::source_location code = std::source_location::current());

    // Runs all kinds. False when a source is broken; what is wrong stands on stderr.
    bool Run();

private:
    friend class Step;
    struct State;
    std::unique_ptr<State> state;
};

// Makes a kind known; one static object in the kind's file.
struct Kind {
    explicit Kind(void (*add)(Builder&));
};
