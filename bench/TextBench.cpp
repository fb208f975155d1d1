// What texts cost: 60 numbers that change or stay the same in a frame, and the texts of a panel.
#include "engine/text/FontSet.h"
#include "engine/text/TextLayout.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace {
FontSet Fonts() { return FontSet::Read("content/fonts/fonts.txt"); }

TextStyle NumberStyle() {
    TextStyle style;
    style.size = 30;
    style.bold = true;
    style.tabular = true;
    style.fit = TextFit::Shrink;
    style.anchor = TextAnchor::Middle;
    return style;
}

struct PanelText {
    const char* text;
    float size;
    bool bold;
    bool wrap;
};
constexpr PanelText PanelTexts[] = {
    {"Scallop Steamer", 46, true, false}, {"Income", 26, false, false}, {"12.4K", 38, true, false}, {"/ min", 26, false, false},
    {"Cooking speed", 30, true, false}, {"1.8 s", 24, false, false}, {"1.7 s", 24, false, false}, {"1.25K", 32, true, false},
    {"Lv 24", 24, true, false}, {"Lv 25", 22, false, false}, {"×2", 26, true, false}, {"Bigger pot", 30, true, false},
    {"6", 24, false, false}, {"7 portions", 24, false, false}, {"86K", 32, true, false}, {"Lv 9", 24, true, false},
    {"Lv 10", 22, false, false}, {"×2", 26, true, false}, {"Marina", 30, true, false}, {"Works while you are away", 24, false, false},
    {"Change", 32, true, false}, {"The steamer cooks each portion a little faster, so fewer guests have to wait for their meal.", 24, false, true},
    {"Ein Dampfgarer, der jede Portion schneller fertig bekommt und in dem viel mehr Muscheln Platz finden.", 24, false, true},
};

void LayPanel(Typesetter& typesetter) {
    for (const PanelText& item : PanelTexts) {
        TextStyle style;
        style.size = item.size;
        style.bold = item.bold;
        style.wrap = item.wrap;
        style.maxLines = item.wrap ? 2 : 1;
        style.fit = TextFit::Shrink;
        benchmark::DoNotOptimize(typesetter.LayOut(item.text, style, {440, 60}));
    }
}
}  // namespace

// All 60 texts are new in every frame.
static void HudNumbers(benchmark::State& state) {
    Typesetter typesetter(Fonts());
    TextStyle style = NumberStyle();
    std::vector<GlyphQuad> quads;
    int frame = 0;
    for (auto _ : state) {
        typesetter.StartFrame();
        quads.clear();
        ++frame;
        for (int i = 0; i < 60; ++i) {
            char text[32];
            auto end = fmt::format_to(text, "{}.{}K", frame * 7 % 1000, (frame + i) % 100);
            typesetter.Quads(*typesetter.LayOut({text, size_t(end - text)}, style, {160, 56}), style, 1.5f, quads);
        }
        benchmark::DoNotOptimize(quads.data());
    }
}
BENCHMARK(HudNumbers)->Unit(benchmark::kMicrosecond);

// The texts stay the same, as in most frames.
static void HudUnchanged(benchmark::State& state) {
    Typesetter typesetter(Fonts());
    TextStyle style = NumberStyle();
    std::vector<GlyphQuad> quads;
    for (auto _ : state) {
        quads.clear();
        for (int i = 0; i < 60; ++i) {
            char text[32];
            auto end = fmt::format_to(text, "{}.4K", i);
            typesetter.Quads(*typesetter.LayOut({text, size_t(end - text)}, style, {160, 56}), style, 1.5f, quads);
        }
        benchmark::DoNotOptimize(quads.data());
    }
}
BENCHMARK(HudUnchanged)->Unit(benchmark::kMicrosecond);

// A panel whose texts are all new. Its fonts are open already, because the HUD uses them.
static void PanelFirstTime(benchmark::State& state) {
    Typesetter typesetter(Fonts());
    LayPanel(typesetter);
    for (auto _ : state) {
        state.PauseTiming();
        typesetter.SetLanguage("en");  // forgets all layouts
        state.ResumeTiming();
        LayPanel(typesetter);
    }
}
BENCHMARK(PanelFirstTime)->Unit(benchmark::kMicrosecond);

// The glyphs of a new panel: each is rasterised for the first time.
static void PanelGlyphs(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto typesetter = std::make_unique<Typesetter>(Fonts());
        LayPanel(*typesetter);
        std::vector<GlyphQuad> quads;
        state.ResumeTiming();
        for (const PanelText& item : PanelTexts) {
            TextStyle style;
            style.size = item.size;
            style.bold = item.bold;
            style.outline = item.size == 32 || item.size == 46 ? 3 : 0;
            typesetter->Quads(*typesetter->LayOut(item.text, style, {440, 60}), style, 1.5f, quads);
        }
        state.PauseTiming();
        typesetter.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(PanelGlyphs)->Unit(benchmark::kMicrosecond);

// Time from reading the font list until the panel's texts are laid out.
static void Start(benchmark::State& state) {
    for (auto _ : state) {
        Typesetter typesetter(Fonts());
        LayPanel(typesetter);
    }
}
BENCHMARK(Start)->Unit(benchmark::kMicrosecond);
