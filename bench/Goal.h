#pragma once
// What the game has to reach, beside the benchmark that measures it. `build/play/bench --goals` prints all of them as one table.
//
//     BENCHMARK(HourOfHarbour)->Unit(benchmark::kSecond)->Iterations(1);
//     static const Goal hour{{.work = "an hour of the harbour, without a window", .benchmark = "HourOfHarbour/iterations:1", .unit = "s", .reach = 40}};

struct Figure {
    const char* work;
    const char* benchmark;          // its full name, as `bench` prints it
    const char* counter = nullptr;  // one of its counters; none: the time of one turn
    double scale = 1;               // to the unit
    const char* unit;
    double reach;
};

struct Goal : Figure {
    explicit Goal(Figure figure);
    Goal(const Goal&) = delete;
};
