/*
 * Checks weighted and filtered random picks, the reading of number lists and interpolation between
 * two values. The fixture gives a test its own Context and an emptied, quiet log, so that log
 * entries can be counted at the end of a test. Picks draw from the shared random generator, which
 * one test seeds to see whether a number was taken.
 */
#include "core/ExpansionMethod.h"

#include <gtest/gtest.h>

#include "engine/Context.h"

using namespace ExpansionMethod;

namespace {
struct ExpansionMethodTest : testing::Test {
    Context fresh;
    void SetUp() override { Log::SetQuiet(true), Log::Clear(); }
    void TearDown() override { Log::SetQuiet(false); }
};
}  // namespace

TEST_F(ExpansionMethodTest, PicksByWeight) {
    std::vector<std::pair<char, float>> weights = {{'a', 1}, {'b', 0}, {'c', 3}};
    std::map<char, int> counts;
    // The weights add up to 4, so 'a' is expected in a quarter of 4000 picks. The standard
    // deviation is about 27, which makes a miss by 150 very unlikely.
    for (int i = 0; i < 4000; ++i) ++counts[GetRandomElement(weights)];
    EXPECT_NEAR(counts['a'], 1000, 150);
    EXPECT_NEAR(counts['c'], 3000, 150);
    EXPECT_FALSE(counts.contains('b'));
    EXPECT_EQ(GetRandomElement(std::vector<std::pair<char, float>>{{'a', 0}, {'b', 0}}), 'b') << "if all weights are 0, the last element is chosen";
    EXPECT_EQ(GetRandomElement(std::vector<std::pair<int, float>>{}), 0);

    // Starts at a value other than 0 to show that a failed pick overwrites it.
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
    // Refusing each value makes the search go through the whole list. The multiset shows elements
    // that were skipped or offered twice, and 2 has to come up twice.
    EXPECT_EQ(GetRandomElement(all, [&](int value) { return offered.insert(value), false; }), 0);
    EXPECT_EQ(offered, std::multiset<int>(all.begin(), all.end()));
    EXPECT_EQ(GetRandomElement(all, [](int value) { return value == 3; }), 3);
    EXPECT_EQ(GetRandomElement(std::vector<int>()), 0);

    // Equal seeds give equal numbers, so the second draw matches the first unless the pick in
    // between used one up.
    Random::Shared().Seed(5);
    float next = Random::Shared().Range(0.0f, 1.0f);
    Random::Shared().Seed(5);
    EXPECT_EQ(GetRandomElement(std::vector{8}), 8);
    EXPECT_EQ(Random::Shared().Range(0.0f, 1.0f), next) << "a single element takes no random number";
}

TEST_F(ExpansionMethodTest, ReadsListsOfNumbersAndInterpolates) {
    // Empty entries are skipped, but an entry of just a space is an error, as "1, ,2" shows below.
    EXPECT_EQ(GetListIntByStr("1,, -2 ,", ','), (std::vector{1, -2}));
    for (const char* text : {"1,x", "2.5", "1, ,2", "99999999999"}) EXPECT_ANY_THROW(GetListIntByStr(text, ',')) << text;
    struct { float pos, value; } ways[] = {{1.5f, 20}, {-1, 10}, {0.25f, 12.5f}};
    // Positions are limited to 0 to 1: 1.5 gives 20, not 25.
    for (const auto& w : ways) EXPECT_EQ(GetInterpolation(10, 20, w.pos), w.value);
    EXPECT_EQ(GetInterpolation(10, 20, 0.5f, Ease::InQuad), 12.5f);
}
