// What it costs to compute and print amounts, numbers and times, and to read JSON.
#include <benchmark/benchmark.h>

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "engine/data/Json.h"
#include "engine/numbers/NumberText.h"

static void MoneyTimesFactor(benchmark::State& state) {
    BigInteger money = BigInteger::Pow(10, unsigned(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(NumberUtils::MultiFloat(money, 1.37f));
}
BENCHMARK(MoneyTimesFactor)->Arg(6)->Arg(40);

static void ShortAmount(benchmark::State& state) {
    BigInteger money = BigInteger::Pow(10, unsigned(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(StringUtils::GetNumStr(money));
}
BENCHMARK(ShortAmount)->Arg(6)->Arg(40);

static void FloatText(benchmark::State& state) {
    float value = 12.34f;
    for (auto _ : state) benchmark::DoNotOptimize(NumberText::Format(value += 0.01f, "F1"));
}
BENCHMARK(FloatText);

static void TimerText(benchmark::State& state) {
    double seconds = 3725.5;
    for (auto _ : state) benchmark::DoNotOptimize(TimeUtils::GetTimeStrExact(seconds += 0.1));
}
BENCHMARK(TimerText);

static void JsonDocument(benchmark::State& state) {
    Json list;
    for (int i = 0; i < 1000; ++i) list.Add(Json().Set("id", i).Set("name", "Salmon").Set("price", 1.5));
    std::string text = list.ToText();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
    state.SetBytesProcessed(int64_t(state.iterations() * text.size()));
}
BENCHMARK(JsonDocument);
