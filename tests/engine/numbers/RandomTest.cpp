#include "engine/numbers/Random.h"

#include <gtest/gtest.h>

TEST(Random, TheSameSeedGivesTheSameNumbersOnEveryMachine) {
    Random random(1234567);
    // The first results of the published algorithm for this seed. Range() scales them.
    uint64_t published[] = {6457827717110365317u, 3203168211198807973u, 9817491932198370423u};
    for (uint64_t value : published) EXPECT_EQ(random.Range(0, 1 << 30), int(value >> 34));
}

TEST(Random, IntRangeExcludesOnlyTheUpperBound) {
    Random random(3);
    std::map<int, int> counts;
    for (int i = 0; i < 60000; ++i) ++counts[random.Range(-2, 4)];
    ASSERT_EQ(counts.size(), 6u);
    EXPECT_EQ(counts.begin()->first, -2);
    for (auto [value, count] : counts) EXPECT_NEAR(count, 10000, 500) << value;
    int positive = 0;
    for (int i = 0; i < 1000; ++i) positive += random.Range(INT32_MIN, INT32_MAX) > 0;
    EXPECT_NEAR(positive, 500, 80) << "about half of the numbers from the whole range are positive";
}

TEST(Random, AChoiceOfOneElementLeavesTheGeneratorAsItIs) {
    Random random(9), untouched(9);
    std::vector<int> one = {5};
    EXPECT_EQ(random.Choice(one), 5);
    EXPECT_EQ(random.Range(3, 3), 3);
    EXPECT_EQ(random.Range(0, 1000000), untouched.Range(0, 1000000));
}

TEST(Random, FloatsAndPointsStayWithinTheirBounds) {
    Random random(4);
    double sum = 0;
    for (int i = 0; i < 100000; ++i) {
        float value = random.Range(0.1f, 0.7f);
        ASSERT_TRUE(value >= 0.1f && value <= 0.7f);
        sum += value;
        Vector2 point = random.InsideUnitCircle();
        ASSERT_LE(point.x * point.x + point.y * point.y, 1);
    }
    EXPECT_NEAR(sum / 100000, 0.4, 0.002);

    // Between two neighbouring floats, both bounds must occur.
    float low = 1, high = std::nextafter(1.0f, 2.0f);
    std::set<float> seen;
    for (int i = 0; i < 100; ++i) seen.insert(random.Range(low, high));
    EXPECT_EQ(seen, (std::set<float>{low, high}));
}
