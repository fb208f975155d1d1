#include "spare/words/RandomUtils.h"

#include <gtest/gtest.h>

#include "engine/Context.h"

namespace {
enum class Fish { Salmon, Tuna, Eel = 5, Crab };
enum class Lone { Only };

struct RandomUtilsTest : testing::Test {
    Context fresh;
};
}  // namespace

TEST_F(RandomUtilsTest, PicksByWeightsInPercent) {
    std::vector<std::pair<std::string, float>> weights = {{"a", 30}, {"none", 0}, {"b", 20}};
    std::map<std::string, int> counts;
    for (int i = 0; i < 10000; ++i) {
        try {
            ++counts[RandomUtils::GetRand(weights)];
        } catch (const std::runtime_error& e) {
            EXPECT_EQ(std::string(e.what()).substr(0, 9), "NoSelect!");
            ++counts["error"];
        }
    }
    EXPECT_NEAR(counts["a"], 3000, 200);
    EXPECT_NEAR(counts["b"], 2000, 200);
    EXPECT_NEAR(counts["error"], 5000, 200);
    EXPECT_FALSE(counts.contains("none"));
}

TEST_F(RandomUtilsTest, PicksFromEnumerationsWithGaps) {
    std::set<Fish> seen, others;
    for (int i = 0; i < 100; ++i) {
        seen.insert(RandomUtils::GetRandomEnum<Fish>());
        others.insert(RandomUtils::GetRandEnum(Fish::Eel));
        auto several = RandomUtils::GetRandEnums(9, std::vector{Fish::Tuna});
        EXPECT_EQ(std::set<Fish>(several.begin(), several.end()), (std::set{Fish::Salmon, Fish::Eel, Fish::Crab}));
        EXPECT_EQ(several.size(), 3u);
    }
    EXPECT_EQ(seen, (std::set{Fish::Salmon, Fish::Tuna, Fish::Eel, Fish::Crab}));
    EXPECT_EQ(others, (std::set{Fish::Salmon, Fish::Tuna, Fish::Crab}));
    EXPECT_EQ(RandomUtils::GetRandEnums<Fish>(0, {}).size(), 1u);
    EXPECT_THROW(RandomUtils::GetRandEnum(std::vector<Lone>()), std::runtime_error);
    EXPECT_THROW(RandomUtils::GetRandEnum(EnumValues<Fish>()), std::runtime_error);
}

TEST_F(RandomUtilsTest, PicksFromLists) {
    std::vector<int> list = {4, 7};
    for (int i = 0; i < 20; ++i) EXPECT_EQ(RandomUtils::GetRandExcept(list, 4), 7);
    EXPECT_THROW(RandomUtils::GetRandExcept(std::vector{7}, 4), std::runtime_error);
    EXPECT_THROW(RandomUtils::GetRandExcept(std::vector{4, 4}, 4), std::runtime_error);
    EXPECT_THROW(RandomUtils::GetRand(std::vector<int>()), std::out_of_range);

    std::multiset<int> offered;
    std::vector<int> all = {1, 2, 2, 3};
    RandomUtils::RandomForeach(all, [&](int value) { offered.insert(value); return false; });
    EXPECT_EQ(offered, std::multiset<int>(all.begin(), all.end()));
    int calls = 0;
    RandomUtils::RandomForeach(all, [&](int) { return ++calls == 2; });
    EXPECT_EQ(calls, 2);
}

TEST_F(RandomUtilsTest, PicksPointsAtTheSameHeight) {
    for (int i = 0; i < 100; ++i) {
        Vector3 point = RandomUtils::GetRandomVector3InCircle({1, 5, 2}, 3);
        EXPECT_EQ(point.y, 5);
        EXPECT_LE(glm::length(point - Vector3(1, 5, 2)), 3.0001f);
    }
    EXPECT_EQ(RandomUtils::GetRandomVector3InLine({1, 2, 3}, {1, 2, 3}), Vector3(1, 2, 3));
}
