// build/play/bench            every measurement, in detail
// build/play/bench --goals    what the game has to reach, as one table
#include <benchmark/benchmark.h>
#include <unistd.h>


namespace {
// Where a figure comes from: a benchmark's time, or one of its counters.
struct Goal {
    const char* work;
    const char* benchmark;
    const char* counter;  // none: the time of one turn
    double scale;
    const char* unit;
    double reach;
};
const Goal goals[] = {
    {"1,000 objects with a child each, moved by endless tweens, a frame", "ObjectsWithTweens", nullptr, 1, "µs", 40},
    {"a busy late harbour without drawing, a frame", "BusyHarbour", nullptr, 1, "µs", 220},
    {"an hour of the harbour with its HUD, without a window", "HourOfHarbour/iterations:1", nullptr, 1, "s", 40},
    {"the harbour drawn at 720 x 1280 by the processor alone, a frame, median", "Draw/frame/iterations:100", "median", 1, "ms", 16},
    {"the last chapter with 27 busy machines, without drawing, a frame", "FrameOfLastChapter/factory/iterations:6000", nullptr, 1, "µs", 600},
    {"the same with its market and restaurant", "FrameOfLastChapter/with_town/iterations:6000", nullptr, 1, "µs", 900},
    {"the market drawn at 720 x 1280 by the processor alone, a frame, median", "Draw/market/iterations:100", "median", 1, "ms", 16},
    {"the restaurant, median", "Draw/restaurant/iterations:100", "median", 1, "ms", 16},
    {"an hour of the last chapter, without a window", "HourOfLastChapter/iterations:1", nullptr, 1, "s", 150},
    {"the last chapter drawn at 720 x 1280 by the processor alone, at the usual size, median", "Draw/last_chapter_near/iterations:100", "median", 1, "ms", 16},
    {"the same at the widest size", "Draw/last_chapter_wide/iterations:100", "median", 1, "ms", 20},
    {"the frame in which the last chapter is built, median", "LoadLastChapter/iterations:5", "median", 1, "ms", 600},
    {"memory with the last chapter open and drawn", "Draw/last_chapter_wide/iterations:100", "memory", 1, "MB", 260},
    {"the slowest panel, from tap to laid out, median", "OpenPanels/iterations:5", "slowest", 1, "ms", 2},
    {"the list of all managers, from tap to laid out, median", "OpenPanels/iterations:5", "managers", 1, "ms", 5},
    {"the upgrade panel, from tap to laid out, median", "OpenMachinePanel/iterations:200", "median", 1, "ms", 1},
    {"from process start to the harbour's first frame, median", "FirstFrame/iterations:10", "median", 1, "ms", 500},
    {"memory with the harbour open", "FirstFrame/iterations:10", "memory", 1, "MB", 200},
    {"reading all tables", "LoadTables", nullptr, 1, "ms", 10},
    {"the player and his models from a save of six weeks", "BuildPlayer", nullptr, 1, "ms", 20},
    {"all incomes a minute of the last chapter", "AllIncomes", nullptr, 1, "µs", 50},
    {"saving that player, on the main thread", "SavePlayer", nullptr, 1, "ms", 3},
    {"storing a 200 KB record beyond the reach of a power cut, median", "StoreUntilOnTheDisk/204800/iterations:400/manual_time", "median_us", 0.001, "ms", 1},
};

class Table : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) fmt::print(stderr, "{}: {}\n", run.benchmark_name(), run.error_message);
            for (const Goal& goal : goals) {
                if (run.benchmark_name() != goal.benchmark || run.error_occurred) continue;
                double value = run.GetAdjustedRealTime();
                if (goal.counter) {
                    auto found = run.counters.find(goal.counter);
                    if (found == run.counters.end()) continue;
                    value = found->second;
                }
                figures[&goal] = value * goal.scale;
            }
        }
    }
    std::map<const Goal*, double> figures;
};

std::string Machine() {
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
    return "unknown processor";
}

int PrintGoals(char* program) {
    std::string filter = "^(";
    for (const Goal& goal : goals) filter += std::string(&goal == goals ? "" : "|") + goal.benchmark;
    std::vector<std::string> words = {program, "--benchmark_filter=" + filter + ")$"};
    std::vector<char*> list = {words[0].data(), words[1].data()};
    int count = 2;
    benchmark::Initialize(&count, list.data());
    Table table;
    benchmark::RunSpecifiedBenchmarks(&table);
    double load = 0;
    getloadavg(&load, 1);
    fmt::print("{}, {} cores, load {:.1f}\n\n| work | measured | reach |\n|---|---|---|\n", Machine(), sysconf(_SC_NPROCESSORS_ONLN), load);
    for (const Goal& goal : goals) {
        auto figure = table.figures.find(&goal);
        if (figure == table.figures.end()) fmt::print("| {} | not measured | {} {} |\n", goal.work, goal.reach, goal.unit);
        else fmt::print("| {} | {:.3g} {}{} | {} {} |\n", goal.work, figure->second, goal.unit, figure->second > goal.reach ? " (missed)" : "", goal.reach, goal.unit);
    }
    return 0;
}
}  // namespace

int main(int count, char** words) {
    if (count > 1 && std::string_view(words[1]) == "--goals") return PrintGoals(words[0]);
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    benchmark::RunSpecifiedBenchmarks();
}
