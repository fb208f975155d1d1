#include <gtest/gtest.h>

#include "engine/Context.h"
#include "framework/badges/RedPointHandler.h"
#include "framework/badges/TrieRedPointHandler.h"

using namespace CFramework;
using Client::Utility::Trie::RedPointHandler::GetTotalCount;

TEST(BadgesTest, ABranchIsLitWhileAnythingBelowItIs) {
    Context context;
    auto type = [](const char* path) { return RedPointHandler::GetNode(path)->type; };
    RedPointHandler::TriggerRed("NetFishMain/Unlock", eRedPointType::Red);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::Red);
    RedPointHandler::TriggerRed("NetFishMain", eRedPointType::None);  // its child still is
    EXPECT_EQ(type("NetFishMain"), eRedPointType::Red);
    RedPointHandler::TriggerRed("NetFishMain/Other", eRedPointType::New);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::New);
    RedPointHandler::TriggerRed("NetFishMain/Unlock", eRedPointType::None);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::New);
    RedPointHandler::TriggerRed("NetFishMain/Other", eRedPointType::None);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::None);
    RedPointHandler::TriggerRed("Shop", eRedPointType::Red);
    RedPointHandler::TriggerRed("Shop/A/B", eRedPointType::Red);
    RedPointHandler::TriggerRed("Shop/A/B", eRedPointType::None);
    EXPECT_EQ(type("Shop/A"), eRedPointType::None);
    EXPECT_EQ(type("Shop"), eRedPointType::Red);  // lit by itself
    RedPointHandler::TriggerRed("", eRedPointType::Red);
}

TEST(BadgesTest, CountsByPrefix) {
    Context context;
    namespace Counts = Client::Utility::Trie::RedPointHandler;
    Counts::TriggerRed("Shop", 1);
    EXPECT_EQ(GetTotalCount("Shop"), 0);  // not started
    Counts::Init();
    Counts::TriggerRed("Shop/FreeGem1", 1);
    EXPECT_EQ(GetTotalCount("Shop"), 1);
    EXPECT_EQ(GetTotalCount("Shop/FreeGem"), 1);
    Counts::TriggerRed("Shop/New", 2);
    EXPECT_EQ(GetTotalCount("Shop"), 3);
    Counts::Remove("Shop/New");
    EXPECT_EQ(GetTotalCount("Shop"), 1);
}
