#include "core/ExpansionMethod.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

using namespace ExpansionMethod;

namespace {
struct ExpansionMethodTest : testing::Test {
    Context fresh;
    void SetUp() override { Log::SetQuiet(true), Log::Clear(); }
    void TearDown() override { Log::SetQuiet(false); }
};
}  // namespace

TEST_F(ExpansionMethodTest, SwitchesObjectsNowAndLater) {
    GameObject* lamp = GameObject::Create("Lamp");
    SetState(lamp, true, 0.5f);  // is on already: nothing is planned
    SetState(lamp, false);
    Engine::Run(1);
    EXPECT_FALSE(lamp->ActiveSelf());

    Clock::SetTimeScale(0);  // counts real time
    SetState(lamp, true, 0.5f);
    Engine::Run(0.4);
    EXPECT_FALSE(lamp->ActiveSelf());
    Engine::Run(0.2);
    EXPECT_TRUE(lamp->ActiveSelf());
    SetState(lamp, false, 0.0005f);
    EXPECT_FALSE(lamp->ActiveSelf()) << "no wait at all";

    SetState(lamp, true, 0.1f);
    lamp->Destroy();
    Engine::Run(0.5);  // an error in the log and nothing else
    EXPECT_THROW(SetState(static_cast<GameObject*>(nullptr), true), DeadReference);
}

TEST_F(ExpansionMethodTest, PicksByWeight) {
    std::vector<std::pair<char, float>> weights = {{'a', 1}, {'b', 0}, {'c', 3}};
    std::map<char, int> counts;
    for (int i = 0; i < 4000; ++i) ++counts[GetRandomElement(weights)];
    EXPECT_NEAR(counts['a'], 1000, 150);
    EXPECT_NEAR(counts['c'], 3000, 150);
    EXPECT_FALSE(counts.contains('b'));
    EXPECT_EQ(GetRandomElement(std::vector<std::pair<char, float>>{{'a', 0}, {'b', 0}}), 'b') << "without weights the last one";
    EXPECT_EQ(GetRandomElement(std::vector<std::pair<int, float>>{}), 0);

    int chest = 7;
    EXPECT_FALSE(GetRandomElement(std::vector<std::pair<int, int>>{{5, 0}}, chest));
    EXPECT_EQ(chest, 0);
    EXPECT_FALSE(GetRandomElement(std::vector<std::pair<int, int>>{}, chest));
    EXPECT_TRUE(GetRandomElement(std::vector<std::pair<int, int>>{{5, 0}, {6, 9}}, chest));
    EXPECT_EQ(chest, 6);
    EXPECT_EQ(Log::Find("Null Dictionary").size(), 2u);
    EXPECT_EQ(Log::Find("Random Chest Type Error").size(), 1u);
}

TEST_F(ExpansionMethodTest, OffersEachElementOnce) {
    std::multiset<int> offered;
    std::vector<int> all = {1, 2, 2, 3};
    EXPECT_EQ(GetRandomElement(all, [&](int value) { return offered.insert(value), false; }), 0);
    EXPECT_EQ(offered, std::multiset<int>(all.begin(), all.end()));
    EXPECT_EQ(GetRandomElement(all, [](int value) { return value == 3; }), 3);
    EXPECT_EQ(GetRandomElement(std::vector<int>()), 0);

    Random::Shared().Seed(5);
    float next = Random::Shared().Range(0.0f, 1.0f);
    Random::Shared().Seed(5);
    EXPECT_EQ(GetRandomElement(std::vector{8}), 8);
    EXPECT_EQ(Random::Shared().Range(0.0f, 1.0f), next) << "a single element draws nothing";
}

TEST_F(ExpansionMethodTest, ListsAndNumbers) {
    EXPECT_TRUE(CompareLists({1, 2, 2}, {2, 1, 2}));
    EXPECT_FALSE(CompareLists({1, 2}, {1, 2, 2}));
    EXPECT_TRUE(Contains(std::vector{1, 2}, std::vector<int>{}));
    EXPECT_FALSE(Contains(std::vector{1, 2}, std::vector{2, 3}));
    struct { int count, add, sum; } sums[] = {{-1, 1, 30}, {1, 0, 5}, {0, 0, 0}, {2, 1, 30}};
    for (const auto& s : sums) EXPECT_EQ(GetTotal({5, 10, 15}, s.count, s.add), s.sum) << s.count << " " << s.add;
    EXPECT_THROW(GetTotal({5}, 1, 1), std::out_of_range);
    EXPECT_EQ(GetListIntByStr("1,, -2 ,", ','), (std::vector{1, -2}));
    for (const char* text : {"1,x", "2.5", "1, ,2", "99999999999"}) EXPECT_ANY_THROW(GetListIntByStr(text, ',')) << text;
    EXPECT_EQ(AllElementsToString(std::vector{1, 2, 3}), "1,2,3,");
    EXPECT_EQ(UpperFirstChar("öl"), "Öl");
    EXPECT_EQ(UpperFirstChar(""), "");
    struct { float pos, value; } ways[] = {{1.5f, 20}, {-1, 10}, {0.25f, 12.5f}};
    for (const auto& w : ways) EXPECT_EQ(GetInterpolation(10, 20, w.pos), w.value);
    EXPECT_EQ(GetInterpolation(10, 20, 0.5f, Ease::InQuad), 12.5f);
}

TEST_F(ExpansionMethodTest, MachinesAndBelts) {
    EXPECT_EQ(ToMachineType(SeafoodType::Eel), eMachineType::Eel);
    EXPECT_EQ(ToSeafoodType(eMachineType::Salmon), SeafoodType::Salmon);
    EXPECT_EQ(int(ToSeafoodType(eMachineType::None)), -1);
    struct Worker : IBeltWorker {
        std::optional<float> gap;
        std::optional<float> CasesGapTime() const override { return gap; }
    } worker;
    EXPECT_EQ(GetCaseGapTime(worker), 0.3f);
    worker.gap = 0.8f;
    EXPECT_EQ(GetCaseGapTime(worker), 0.8f);
}

TEST_F(ExpansionMethodTest, DatesStayWithinTheCalendar) {
    Clock::SetZone(60);
    EXPECT_EQ(ToDateFrom10Digits(0), DateTime(1970, 1, 1));
    EXPECT_EQ(ToDateFrom13Digits(1000), DateTime(1970, 1, 1, 0, 0, 1));
    EXPECT_EQ(ToDateTime(DateTime(2024, 5, 6, 12).ticks), DateTime(2024, 5, 6, 13));
    for (int64_t tick : {int64_t(-1), INT64_MAX}) EXPECT_THROW(ToDateTime(tick), std::out_of_range);
    for (int64_t seconds : {int64_t(-99999999999), int64_t(999999999999), INT64_MAX / 3}) EXPECT_THROW(ToDateFrom10Digits(seconds), std::out_of_range) << seconds;
    EXPECT_THROW(ToDateFrom13Digits(INT64_MAX), std::out_of_range);
}

TEST_F(ExpansionMethodTest, CornersOfRectangles) {
    GameObject* picture = GameObject::Create("Picture");
    UiRect* rect = picture->MakeRect();
    auto corners = GetRectCorners(*rect);
    EXPECT_EQ(GetRectCorner(*rect, 7), corners[3]);
    EXPECT_EQ(GetRectCorner(*rect, -2), corners[0]);
    EXPECT_LT(corners[0].x, corners[3].x);
    EXPECT_LT(corners[0].y, corners[1].y);
    EXPECT_EQ(GetRectCenter(*rect), (corners[0] + corners[2]) * 0.5f);
}
