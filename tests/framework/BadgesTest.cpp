/*
 * Checks two independent badge systems that both use slash-separated paths. RedPointHandler keeps
 * nodes with a type, passes a child's state up to its parents and informs registered views; it can
 * also save badges, which come back when a view registers. The other one, from the Trie namespace,
 * adds up numbers under a prefix. The tests trigger paths and then read the parent's type, a view
 * or the total.
 */
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "framework/badges/RedPointHandler.h"
#include "spare/badges/TrieRedPointHandler.h"

using namespace CFramework;
using Client::Utility::Trie::RedPointHandler::GetTotalCount;

TEST(BadgesTest, ParentIsOnWhileAnyChildIs) {
    Context context;
    auto type = [](const char* path) { return RedPointHandler::GetNode(path)->type; };
    RedPointHandler::TriggerRed("NetFishMain/Unlock", eRedPointType::Red);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::Red);
    // Turning off the parent clears its own state, but the type it shows is still derived from its
    // children.
    RedPointHandler::TriggerRed("NetFishMain", eRedPointType::None);  // its child is still on
    EXPECT_EQ(type("NetFishMain"), eRedPointType::Red);
    RedPointHandler::TriggerRed("NetFishMain/Other", eRedPointType::New);
    // With one child Red and one New, the parent shows New, so New takes precedence over Red.
    EXPECT_EQ(type("NetFishMain"), eRedPointType::New);
    RedPointHandler::TriggerRed("NetFishMain/Unlock", eRedPointType::None);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::New);
    RedPointHandler::TriggerRed("NetFishMain/Other", eRedPointType::None);
    EXPECT_EQ(type("NetFishMain"), eRedPointType::None);
    RedPointHandler::TriggerRed("Shop", eRedPointType::Red);
    RedPointHandler::TriggerRed("Shop/A/B", eRedPointType::Red);
    RedPointHandler::TriggerRed("Shop/A/B", eRedPointType::None);
    EXPECT_EQ(type("Shop/A"), eRedPointType::None);
    EXPECT_EQ(type("Shop"), eRedPointType::Red);  // it was turned on directly, not by a badge below it
    // An empty path names no node; the call merely has to return.
    RedPointHandler::TriggerRed("", eRedPointType::Red);
}

TEST(BadgesTest, SavedBadgesAreOnForEachNewView) {
    Context context;
    Storage::Use(KeyValueStore::InMemory());
    struct View : Tracked, IRedPointNodeReciever {
        eRedPointType shown = eRedPointType::None;
        void SetRed(eRedPointType type) override { shown = type; }
    } view, tab;
    RedPointHandler::SaveRed("Map/Chapter1", eRedPointType::New);
    // SaveRed() writes the badge to storage without building nodes. They appear when a view
    // registers.
    EXPECT_FALSE(RedPointHandler::HasNode("Map"));
    RedPointHandler::Regist("Map", &tab);
    // The view registered for Map, but the saved badge lies below it at Map/Chapter1, so
    // registering must also apply saved descendants.
    EXPECT_EQ(tab.shown, eRedPointType::New);
    // This drops the node but not the saved entry, so the next view at this path gets New again.
    RedPointHandler::UnRegister("Map/Chapter1");
    RedPointHandler::Regist("Map/Chapter1", &view);
    EXPECT_EQ(view.shown, eRedPointType::New);
    EXPECT_EQ(Storage::Player().Get("RedPointInfo"), R"({"redpoints":[{"path":"Map/Chapter1","redPointType":2}]})");
}

// A panel is opened again before its old badge is destroyed.
TEST(BadgesTest, ClosingViewKeepsTheNodeOfTheNewOne) {
    Context context;
    auto badge = Templates::Parse("<Object><component is='RedPointCom' path='Shop' redPointGo='Red' newPointGo='New'/><Object name='Red'/><Object name='New'/></Object>", "Badge.xml");
    // Both objects register for the path Shop, the new one while the old one still exists.
    GameObject *old = badge->Build(), *now = badge->Build();
    EXPECT_FALSE(now->Find("Red")->ActiveSelf());
    old->Destroy();
    // The step lets the old object finish its destruction, whose cleanup must leave the newer
    // registration alone.
    Engine::Step(0.02);
    RedPointHandler::TriggerRed("Shop/FreeGem", eRedPointType::Red);
    EXPECT_TRUE(now->Find("Red")->ActiveSelf());
    EXPECT_FALSE(now->Find("New")->ActiveSelf());
    now->Destroy();
    Engine::Step(0.02);
    // The node goes with its last view, even though the badge below it was never turned off.
    EXPECT_FALSE(RedPointHandler::HasNode("Shop"));
}

TEST(BadgesTest, CountsByPrefix) {
    Context context;
    namespace Counts = Client::Utility::Trie::RedPointHandler;
    Counts::TriggerRed("Shop", 1);
    EXPECT_EQ(GetTotalCount("Shop"), 0);  // Init() hasn't been called
    Counts::Init();
    Counts::TriggerRed("Shop/FreeGem1", 1);
    EXPECT_EQ(GetTotalCount("Shop"), 1);
    // The prefix is compared by characters, not by path parts: Shop/FreeGem also covers
    // Shop/FreeGem1.
    EXPECT_EQ(GetTotalCount("Shop/FreeGem"), 1);
    Counts::TriggerRed("Shop/New", 2);
    EXPECT_EQ(GetTotalCount("Shop"), 3);
    Counts::RegisterRedDot({{"Shop/New", 9}});
    // Registering a path that already has a count doesn't change it: the total stays 1 + 2 = 3,
    // and the 9 is ignored.
    EXPECT_EQ(GetTotalCount("Shop"), 3);
    Counts::Remove("Shop/New");
    // Removing a path takes its count out of the totals above it: 3 - 2 = 1.
    EXPECT_EQ(GetTotalCount("Shop"), 1);
}
