// A list of 300 rows, most of them out of sight: what a frame, a touch and a changed text cost.
#include <benchmark/benchmark.h>

#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/ui/UiPainter.h"
#include "engine/ui/Widget.h"

namespace {
struct LongList {
    Context context;
    GameObject* list = nullptr;
    std::vector<Text*> numbers, notes;

    LongList() {
        Assets::SetFolders("build/content", "");
        GameObject* ui = Templates::Parse(R"(<Canvas><Image name="View" size="640 900" has="RectMask">
            <Column name="List" anchor="top" pivot="top" size="640 36000" align="Start"/></Image></Canvas>)", "List.xml")->Build();
        list = ui->Find("View/List");
        auto row = Templates::Parse(R"(<Column size="640 0" gap="4"><Row size="640 80" gap="8"><Image size="70 70"/>
            <Text name="Name" size="200 40" text="Salmon"/><Text name="Number" size="120 40" text="1.2K"/><Image size="150 60" has="Button"><Text size="140 40" text="Buy"/></Image></Row>
            <Text name="Note" wrap="true" size="600 0" text="Comes with the morning boat"/></Column>)", "Row.xml");
        for (int i = 0; i < 300; ++i) {
            GameObject* made = row->Build(list);
            numbers.push_back(made->FindDeep("Number")->Get<Text>());
            notes.push_back(made->FindDeep("Note")->Get<Text>());
        }
        Layout::Step();
    }
};

void PaintList(benchmark::State& state) {
    LongList l;
    UiPainter painter;
    UiFrame frame;
    painter.Paint(frame);  // draws the glyphs into the atlas before the measurement
    float place = 0;
    for (auto _ : state) {
        l.list->SetLocalPosition({0, 450 + std::fmod(place += 7, 30000.0f), 0});
        painter.Paint(frame);
    }
    state.counters["quads"] = double(frame.quads.Vertices().size()) / 4;
}

void FingerOnList(benchmark::State& state) {
    LongList l;
    for (auto _ : state) benchmark::DoNotOptimize(Pointers::HitsAt({0.3f, 0.2f}));
}

void ChangeWords(benchmark::State& state, std::vector<Text*> LongList::*texts) {
    LongList l;
    size_t round = 0;
    for (auto _ : state) {
        ++round;
        (l.*texts)[round * 7 % 300]->SetText(round / 300 % 2 ? "1.3K" : "1.4K");
        Layout::Step();
    }
}
}  // namespace

BENCHMARK(PaintList)->Unit(benchmark::kMicrosecond);
BENCHMARK(FingerOnList)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ChangeWords, in_a_box, &LongList::numbers)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ChangeWords, that_wrap, &LongList::notes)->Unit(benchmark::kMicrosecond);
