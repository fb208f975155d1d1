// Loads files from the web and from the player's folder.
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

#include "../../engine/storage/TemporaryFolder.h"
#include "LocalServer.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/platform/Device.h"
#include "engine/render/Picture.h"
#include "engine/storage/Files.h"
#include "framework/assets/AssetManager.h"
#include "spare/web/CacheManager.h"
#include "spare/web/LoadManager.h"

using namespace CFramework;

// Sets up a LoadManager, a temporary player folder and a local server for each test. The server
// answers on its own threads, while results are heard on the test's thread: Say() makes callbacks
// that add to said, and Heard() steps the engine until enough text has arrived. A test therefore
// reads the order and the number of callbacks from one string.
struct LoadingTest : testing::Test {
    TemporaryFolder folder;
    Context context;
    Tracked owner;
    LoadManager load;
    std::string said;
    // Atomic because the test changes it while the server's connection threads read it. It stands
    // before the server, so it outlives the threads that the server's destructor joins.
    std::atomic<bool> isDown = false;
    LocalServer server{[this](const LocalServer::Request& request) -> LocalServer::Reply {
        // Checked before isDown, so this path stays silent whatever the flag says.
        if (request.path == "/endless") return {.isSilent = true};
        // Content-Length still names all 15 bytes, so a client that gets just "half" can tell that
        // the answer was cut.
        if (isDown) return {.body = "half a new file", .stopAfter = 4};
        return {.body = "new " + request.path};
    }};
    LoadingTest() {
        setenv("no_proxy", "*", 1);
        Log::SetQuiet(true);
        Log::Clear();
        Device::SetPlayerFolder(folder.path);
    }
    ~LoadingTest() override { Log::SetQuiet(false); }

    std::string Path(const std::string& name) const { return folder.path + "/" + name; }
    std::string Content(const std::string& name) const { return FileSteps::ReadWhole(Path(name)).value_or("none"); }
    void Write(const std::string& name, const std::string& text) const {
        // An ofstream creates the file but not the folders above it.
        std::filesystem::create_directories(std::filesystem::path(Path(name)).parent_path());
        // The temporary stream closes at the end of the statement, so the text is on disk before a
        // test goes on.
        std::ofstream(Path(name)) << text;
    }
    TextDone Say(std::string what) {
        return {owner, [this, what] { said += what; }};
    }
    // Ask for no more letters than the expected callbacks add: the loop has no time limit.
    // Emptying said lets the next step of a test start from nothing.
    std::string Heard(size_t letters) {
        while (said.size() < letters) {
            Engine::Step(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return std::exchange(said, "");
    }
};

TEST_F(LoadingTest, SharesOneTransferBetweenRequests) {
    std::string url = server.Url("/a");
    load.LoadFromWeb(url, Path("new/a"), {}, Say("1"), Say("x"));
    // Asked for before the engine takes a step, so the first transfer is still open. Both
    // callbacks are heard in the order of the calls, but the server sees one request.
    load.LoadFromWeb(url, Path("new/a"), {}, Say("2"), Say("x"));
    EXPECT_EQ(Heard(2), "12");
    EXPECT_EQ(Content("new/a"), "new /a");
    EXPECT_EQ(server.Requests().size(), 1u);
}

TEST_F(LoadingTest, StartsAgainAfterAFailureOrAStop) {
    std::string url = server.Url("/a"), endless = server.Url("/endless");
    isDown = true;
    load.LoadFromWeb(url, Path("a"), {}, Say("done"), Say("failed"));
    EXPECT_EQ(Heard(6), "failed");
    isDown = false;
    // The same URL and path again: a failed transfer must not stay registered, or this call would
    // join it and never be heard.
    load.LoadFromWeb(url, Path("a"), {}, Say("done"), Say("failed"));
    EXPECT_EQ(Heard(4), "done");
    // Two requests for /a came before, so the first round waits for request 3 and the second for
    // request 4. Stopping only after the request has arrived makes sure that a running transfer is
    // stopped.
    for (int i = 0; i < 2; ++i) {
        load.LoadFromWeb(endless, Path("b"), {}, Say("done"), Say("failed"));
        while (server.Requests().size() < size_t(3 + i)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        load.StopLoadFromWeb(endless);
    }
    EXPECT_EQ(server.Requests().size(), 4u);
    // The engine took no step since the loads began, so this shows that stopping doesn't itself
    // call either callback.
    EXPECT_EQ(said, "");
}

TEST_F(LoadingTest, KeepsTheOldFileUntilTheNewOneIsComplete) {
    Write("table", "old");
    UpdateFile file(&load, Path("table"), server.Url("/table"));
    isDown = true;
    file.UpdateLocalFile(Say("done"), {}, Say("failed"));
    // Starting the update must not touch the old file, and neither may the cut answer that
    // follows.
    EXPECT_EQ(Content("table"), "old");
    EXPECT_EQ(Heard(6), "failed");
    EXPECT_EQ(Content("table"), "old");
    isDown = false;
    file.UpdateLocalFile(Say("done"), {}, Say("failed"));
    EXPECT_EQ(Heard(4), "done");
    EXPECT_EQ(Content("table"), "new /table");
}

TEST_F(LoadingTest, CombinesSeveralFilesIntoOneLoad) {
    std::vector<std::string> paths{Path("a"), Path("b"), Path("c")}, loaded;
    std::vector<float> progress;
    load.LoadFromWeb({server.Url("/a"), server.Url("/b"), server.Url("/c")}, paths, {owner, [&](float p) { progress.push_back(p); }},
                     {owner, [&](const std::vector<std::string>& all) { loaded = all; said = "all"; }}, Say("failed"));
    // A failure would end this wait too, as "failed" has more than three letters, and then show up
    // as a wrong text instead of a hang.
    EXPECT_EQ(Heard(3), "all");
    // A load from the web hands over the paths, in the order they were asked for, while
    // LoadFromLocal() below hands over the contents.
    EXPECT_EQ(loaded, paths);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_THROW(load.LoadFromWeb({server.Url("/a")}, std::vector<std::string>(), {}, {}, {}), std::invalid_argument);
    // Asks for c before a, to show that the results follow the order of the request.
    load.LoadFromLocal({paths[2], paths[0]}, {eAssetType::Text, eAssetType::Text}, {},
                       {owner, [&](const std::vector<std::string>& all) { loaded = all; said = "all"; }}, Say("failed"));
    EXPECT_EQ(Heard(3), "all");
    EXPECT_EQ(loaded, (std::vector<std::string>{"new /c", "new /a"}));
}

TEST_F(LoadingTest, CountsAMissingBundleAsFinished) {
    AssetManager assets(&load);
    CacheManager cache(&assets);
    Write("AssetBundle/crabs.ab", "crabs");
    Write("AssetBundle/shells.ab", "shells");
    // Three bundles under two asset types. "crabs" and "shells" are named without the .ab of their
    // files, and "gone.ab" has no file.
    cache.PreLoadAssetBundle({{eAssetType::Prefab, {"crabs", "gone.ab"}}, {eAssetType::UI, {"shells"}}});
    std::set<int> thirds;
    // The limit of 100 steps turns a load that never ends into a failed check below.
    for (int i = 0; i < 100 && cache.IsLoadingAsset(); ++i) {
        Engine::Step(0.02);
        // Rounds the progress to thirds, one for each bundle: 0.333 * 3 gives 1. Seeing 0, 1, 2
        // and 3 means that the bundles finish in different steps and that the missing one counts
        // too.
        thirds.insert(int(std::round(cache.GetLoadingProgress() * 3)));
    }
    EXPECT_FALSE(cache.IsLoadingAsset());
    EXPECT_EQ(thirds, (std::set{0, 1, 2, 3}));
    ASSERT_TRUE(cache.GetResource("shells"));
    EXPECT_EQ(*cache.GetResource("shells"), "shells");
    EXPECT_FALSE(cache.GetResource("gone.ab"));
    EXPECT_EQ(Log::Find("LoadError!").size(), 1u);
}

TEST_F(LoadingTest, LoadsPicturesAndSounds) {
    AssetManager assets(&load);
    std::filesystem::create_directories(Path("Texture"));
    std::filesystem::create_directories(Path("Audio"));
    Picture two(2, 1);
    // A value other than its neighbours', to prove that the pixels survive the way through the PNG
    // file.
    two.Pixels()[4] = 200;
    std::string error;
    ASSERT_TRUE(SavePng(std::move(two), Path("Texture/two"), error)) << error;
    std::filesystem::copy("tests/engine/audio/tone.ogg", Path("Audio/tone"));
    Write("Texture/torn", "no picture");
    Write("Audio/torn", "no sound");
    std::shared_ptr<Picture> picture;
    Mixer::Clip sound;
    // Both names share one callback, so a "torn" file that was reported as loaded could replace
    // the good result.
    for (const char* name : {"two", "torn"}) assets.LoadTextureFromSD(name, {owner, [&](std::shared_ptr<Picture> loaded) { picture = loaded; }}, {});
    for (const char* name : {"tone", "torn"}) assets.LoadAudioFromSD(name, {owner, [&](const Mixer::Clip& loaded) { sound = loaded; }}, {});
    Engine::Run(1);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 2);
    EXPECT_EQ(picture->Pixels()[4], 200);
    EXPECT_EQ(sound.path, Path("Audio/tone"));
    EXPECT_NEAR(sound.length, 0.5f, 0.01f);
    // The text stops before the kind of file is named, so it matches one error for the picture and
    // one for the sound.
    EXPECT_EQ(Log::Find("LoadError!torn isn't a").size(), 2u);
}
