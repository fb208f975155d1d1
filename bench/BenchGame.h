#pragma once
// The game without a screen, as most measurements begin with it, and what they reckon with.
#include <benchmark/benchmark.h>

#include <chrono>
#include <memory>
#include <vector>

#include "app/Game.h"

using Time = std::chrono::steady_clock;

bool HasContent(benchmark::State& state);  // false: there is nothing to play, and the table says so
GameSettings InMemory();                   // a new player without tutorials, whom nothing stores
std::unique_ptr<Game> StartInHarbour();
double MillisecondsSince(Time::time_point start);
double LongestFrame();  // of the next ten seconds, in milliseconds: in it a new world's scene is built, which a player notices
double Median(std::vector<double> values);
