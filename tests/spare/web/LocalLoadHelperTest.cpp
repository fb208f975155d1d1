/*
 * Checks that the shared loader goes on with its queue when a planned read is stopped, a file is
 * missing or a path is asked for more than once. The callbacks add to one string, so its order is
 * the order of the results.
 */
#include "spare/web/LocalLoadHelper.h"

#include <gtest/gtest.h>

#include "../../engine/storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"

TEST(LocalLoadHelperTest, ReadsTheNextFilesWhenOneIsStopped) {
    Context context;
    TemporaryFolder folder;
    auto path = [&](const char* name) { return folder.path + "/" + name; };
    for (const char* name : {"a", "b", "c"}) FileSteps::Replace(path(name), name);
    std::string heard;
    auto done = [&](const char* who) { return LocalLoadHelper::Done(NoOwner, [&heard, who](const std::string& bytes) { heard += who + ("=" + bytes + " "); }); };
    auto failed = [&](const std::string&) { heard += "failed "; };
    auto load = [&](const char* name, LocalLoadHelper::Done cb) { LocalLoadHelper::inst()->StartLoad(path(name), eAssetType::Text, std::move(cb), {}, {NoOwner, failed}); };

    load("a", done("1"));
    load("b", done("2"));
    LocalLoadHelper::inst()->Update();  // plans to read "a" in the next fixed step
    // Request 1 must stay unheard, and "b" must still be read.
    LocalLoadHelper::inst()->StopLocalLoad(path("a"));
    load("missing", done("3"));
    load("c", done("4"));
    auto again = done("5");
    // Requests 4 and 5 for "c" are both heard, but the same callback given twice is called once.
    load("c", again);
    load("c", again);
    Engine::Run(1);
    EXPECT_EQ(heard, "2=b failed 4=c 5=c ");
    load("a", done("6"));
    Engine::Run(1);
    EXPECT_EQ(heard, "2=b failed 4=c 5=c 6=a ");
}
