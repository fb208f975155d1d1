#include "engine/storage/KeyValueStore.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "engine/storage/SimulatedDisk.h"
#include "TemporaryFolder.h"

namespace {
// Long enough for several pages, different in every part, and only whole when each byte is right.
std::string TextOf(int number) {
    std::mt19937 random(static_cast<unsigned>(number));
    std::string text = std::to_string(number) + ":";
    text.resize(text.size() + 1000 + random() % 20000);
    for (std::size_t i = text.find(':') + 1; i < text.size(); ++i) text[i] = char('a' + (i * 31 + std::size_t(number)) % 26);
    return text;
}

// The number of the save that both records come from; 0 for an empty store, -1 for anything that was never stored.
int WhichSave(const KeyValueStore& store) {
    auto text = store.Get("PlayerInfo");
    if (!text && !store.Has("ShopInfo")) return 0;
    int number = text ? std::atoi(text->c_str()) : -1;
    return text && *text == TextOf(number) && store.GetInt("ShopInfo", -1) == number ? number : -1;
}

void Save(KeyValueStore& store, int number) {
    store.Set("PlayerInfo", TextOf(number));
    store.SetInt("ShopInfo", number);
}

std::string Bytes(const std::string& path) { return *FileSteps::ReadWhole(path); }
void PutBytes(const std::string& path, std::string_view bytes) { std::ofstream(path, std::ios::binary) << bytes; }

class KeyValueStoreTest : public testing::Test {
protected:
    KeyValueStoreTest() { Log::SetQuiet(true); }
    ~KeyValueStoreTest() override { Log::SetQuiet(false); }
    std::unique_ptr<KeyValueStore> Open() { return KeyValueStore::Open(folder.path); }
    TemporaryFolder folder;
};
}  // namespace

TEST_F(KeyValueStoreTest, RecordsComeBackAsTheyWere) {
    const std::string odd("a\0b\xff\xfe\n", 6);
    for (bool isInMemory : {true, false}) {
        auto store = isInMemory ? KeyValueStore::InMemory() : Open();
        store->Set("odd", odd);
        store->Set("", "no name");
        store->Set("empty", "");
        store->SetInt("int", -2147483647);
        store->SetFloat("float", 0.1f);
        store->Set("x'); DROP TABLE records; --", "quoted");
        store->Set("gone", "1");
        store->Remove("gone");
        store->Remove("never there");
        EXPECT_EQ(store->Get("odd"), odd) << "seen before it is stored";
        ASSERT_TRUE(store->Flush());
        if (isInMemory) {
            store->Restart();
        } else {
            store.reset();
            store = Open();
        }
        EXPECT_EQ(store->Get("odd"), odd);
        EXPECT_EQ(store->Get(""), "no name");
        EXPECT_EQ(store->Get("empty"), "");
        EXPECT_EQ(store->GetInt("int"), -2147483647);
        EXPECT_EQ(store->GetFloat("float"), 0.1f);
        EXPECT_EQ(store->Get("x'); DROP TABLE records; --"), "quoted");
        EXPECT_FALSE(store->Has("gone"));
        EXPECT_EQ(store->GetInt("odd", 7), 7);
        EXPECT_EQ(store->GetInt("float", 7), 7);
        store->RemoveAll();
        EXPECT_FALSE(store->Has("odd"));
        store->Flush();
        store->Restart();
        EXPECT_FALSE(store->Has("odd"));
    }
}

TEST_F(KeyValueStoreTest, KillForgetsOnlyWhatWasNotCommitted) {
    for (bool isInMemory : {true, false}) {
        auto store = isInMemory ? KeyValueStore::InMemory() : Open();
        Save(*store, 1);
        store->Commit();
        Save(*store, 2);
        store->Set("new", "1");
        store->Kill();
        Save(*store, 3);
        store->Commit();
        EXPECT_FALSE(store->Flush()) << "the ending game still stores, to no effect";
        store->Restart();
        EXPECT_EQ(WhichSave(*store), 1);
        EXPECT_FALSE(store->Has("new"));
        Save(*store, 4);
        EXPECT_TRUE(store->Flush());
        store->Restart();
        EXPECT_EQ(WhichSave(*store), 4);
    }
}

// The process ends at any moment, with several saves under way.
TEST_F(KeyValueStoreTest, AKilledProcessLeavesTheOldRecordOrTheNewOne) {
    std::mt19937 random(7);
    int last = 0, cutShort = 0;
    for (int round = 0; round < 500; ++round) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        pid_t child = fork();
        if (child == 0) {
            auto store = Open();
            for (int number = last + 1;; ++number) {
                Save(*store, number);
                std::uint64_t change = store->Commit();
                if (number % 3 == 0) store->Flush();
                int safe = store->Saved() >= change ? number : 0;
                if (write(reports[1], &safe, sizeof safe) < 0) _exit(1);
            }
        }
        close(reports[1]);
        int reported = last, safe = 0;
        for (int wanted = int(random() % 4); wanted >= 0 && read(reports[0], &safe, sizeof safe) == sizeof safe; --wanted)
            reported = std::max(reported, safe);
        usleep(random() % 800);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        int sent = 0;
        while (read(reports[0], &safe, sizeof safe) == sizeof safe) {
            reported = std::max(reported, safe);
            ++sent;
        }
        close(reports[0]);
        auto store = Open();
        int found = WhichSave(*store);
        ASSERT_GE(found, reported) << "round " << round;
        cutShort += found > reported;
        last = found;
    }
    EXPECT_GT(last, 500);
    EXPECT_GT(cutShort, 20) << "hardly any kill fell into a save";
    EXPECT_TRUE(Log::Find("damaged").empty());
}

// The power goes at any step of the disk, and any part of what was not flushed is lost.
TEST_F(KeyValueStoreTest, APowerCutLeavesTheOldRecordOrTheNewOne) {
    std::mt19937 random(11);
    int last = 0, cutShort = 0;
    for (int series = 0; series < 10; ++series) {
        SimulatedDisk disk(random());
        last = 0;
        for (int round = 0; round < 50; ++round) {
            auto store = KeyValueStore::Open("", disk.Name());
            int found = WhichSave(*store);
            ASSERT_GE(found, last) << "series " << series << ", round " << round;
            last = found;
            disk.CutAfter(int(random() % (round % 10 == 0 ? 1000 : 80)));
            int number = last;
            while (!disk.IsCut()) {
                Save(*store, ++number);
                if (store->Flush()) last = number;
            }
            cutShort += number > last;
            store.reset();
            disk.PowerOn();
        }
    }
    EXPECT_GT(cutShort, 100);
}

TEST_F(KeyValueStoreTest, AFullDiskKeepsTheOldRecordsAndTakesTheNewOnesLater) {
    SimulatedDisk disk;
    auto store = KeyValueStore::Open("", disk.Name());
    Save(*store, 1);
    ASSERT_TRUE(store->Flush());
    disk.SetRoom(disk.Used());
    store->Set("PlayerInfo", std::string(5 << 20, 'x'));
    store->SetInt("ShopInfo", 2);
    EXPECT_FALSE(store->Flush());
    EXPECT_EQ(store->GetInt("ShopInfo"), 2) << "the game goes on with the new value";
    {
        store->Restart();
        EXPECT_EQ(WhichSave(*store), 1);
    }
    Save(*store, 3);
    store->Set("more", std::string(5 << 20, 'x'));
    EXPECT_FALSE(store->Flush());
    disk.SetRoom(1 << 30);
    EXPECT_TRUE(store->Flush()) << "tried again without another change";
    store.reset();
    EXPECT_EQ(WhichSave(*KeyValueStore::Open("", disk.Name())), 3);
}

TEST_F(KeyValueStoreTest, ADamagedFileGivesWayToItsCopy) {
    auto cut = [](std::size_t length) { return [length](const std::string& bytes) { return bytes.substr(0, length); }; };
    auto zeros = [](std::size_t from, std::size_t length) {
        return [=](std::string bytes) { return bytes.replace(from, std::min(length, bytes.size() - from), length, '\0'); };
    };
    const std::pair<const char*, std::function<std::string(std::string)>> damages[] = {
        {"emptied", cut(0)},
        {"first bytes left", cut(50)},
        {"half a page left", cut(9000)},
        {"last page lost", [](std::string bytes) { return bytes.substr(0, bytes.size() - 16384); }},
        {"first page zero", zeros(0, 16384)},
        {"second page zero", zeros(16384, 16384)},
        {"third page zero", zeros(32768, 16384)},
        {"another kind of file", [](std::string) { return std::string("{\"PlayerInfo\": 1}"); }},
        {"one letter of a record changed",
         [](std::string bytes) {
             char& letter = bytes[bytes.rfind("abcdefgh") + 3];
             letter = '#';
             return bytes;
         }},
        {"noise", [](std::string bytes) {
             std::mt19937 random(3);
             for (char& byte : bytes) byte = char(random());
             return bytes;
         }},
    };
    for (const char* file : {"/records.db", "/records-copy.db"})
        for (const auto& [what, damage] : damages) {
            SCOPED_TRACE(fmt::format("{}: {}", file, what));
            TemporaryFolder place;
            {
                auto store = KeyValueStore::Open(place.path);
                Save(*store, 5);
            }
            PutBytes(place.path + file, damage(Bytes(place.path + file)));
            EXPECT_EQ(WhichSave(*KeyValueStore::Open(place.path)), 5);
            // Both are whole again: losing the other one now does no harm.
            std::filesystem::remove(place.path + (file == std::string("/records.db") ? "/records-copy.db" : "/records.db"));
            auto store = KeyValueStore::Open(place.path);
            EXPECT_EQ(WhichSave(*store), 5);
            Save(*store, 6);
            EXPECT_TRUE(store->Flush());
        }
}

TEST_F(KeyValueStoreTest, AThousandRandomDamagesNeverYieldAFalseRecord) {
    {
        auto store = Open();
        Save(*store, 1);
        ASSERT_TRUE(store->Flush());
        store->Restart();
        Save(*store, 2);
    }
    const std::string first = Bytes(folder.path + "/records.db"), second = Bytes(folder.path + "/records-copy.db");
    std::mt19937 random(5);
    int kept = 0;
    for (int round = 0; round < 1000; ++round) {
        TemporaryFolder place;
        for (auto [name, whole] : {std::pair("/records.db", first), std::pair("/records-copy.db", second)}) {
            std::string bytes = whole;
            if (random() % 8 == 0) bytes.resize(random() % bytes.size());
            for (int count = int(random() % 5); count > 0 && !bytes.empty(); --count) {
                // The first page is where the structure lies.
                std::size_t at = random() % (random() % 2 ? std::min<std::size_t>(bytes.size(), 16384) : bytes.size());
                bytes[at] = char(random());
            }
            PutBytes(place.path + name, bytes);
        }
        auto store = KeyValueStore::Open(place.path);
        auto text = store->Get("PlayerInfo");
        ASSERT_TRUE(!text || *text == TextOf(1) || *text == TextOf(2)) << "round " << round;
        kept += text.has_value();
        Save(*store, 3);
        ASSERT_TRUE(store->Flush()) << "round " << round;
        store->Restart();
        ASSERT_EQ(WhichSave(*store), 3) << "round " << round;
    }
    EXPECT_GT(kept, 500);
}

TEST_F(KeyValueStoreTest, ARefusedTextGivesWayToTheLastOneThatWasUsed) {
    auto reopen = [&, store = Open()]() mutable -> KeyValueStore& {
        store.reset();
        store = Open();
        return *store;
    };
    reopen().Set("PlayerInfo", "good");
    {
        KeyValueStore& store = reopen();
        ASSERT_EQ(store.Get("PlayerInfo"), "good");
        store.Set("PlayerInfo", "newer");
        store.Set("PlayerInfo", "{bad");
    }
    {
        KeyValueStore& store = reopen();
        ASSERT_EQ(store.Get("PlayerInfo"), "{bad");
        EXPECT_EQ(store.Reject("PlayerInfo"), "good");
        EXPECT_EQ(store.Get("PlayerInfo"), "good");
    }
    KeyValueStore& store = reopen();
    EXPECT_EQ(store.Reject("PlayerInfo"), std::nullopt) << "refused twice";
    EXPECT_FALSE(store.Has("PlayerInfo"));
    EXPECT_EQ(store.Get("PlayerInfo/bad"), "{bad") << "for whoever looks into it later";
    EXPECT_EQ(store.Reject("unknown"), std::nullopt);
}

TEST_F(KeyValueStoreTest, ASecondGameIsToldThatTheStoreIsInUse) {
    auto store = Open();
    Save(*store, 1);
    store->Flush();
    EXPECT_THROW(Open(), StoreInUse);
    Save(*store, 2);
    EXPECT_TRUE(store->Flush()) << "the first one goes on";
    store.reset();
    EXPECT_EQ(WhichSave(*Open()), 2);
}

TEST_F(KeyValueStoreTest, ThreadsReadAndWriteTogether) {
    auto store = Open();
    std::vector<std::thread> threads;
    std::atomic<int> wrong = 0;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([&, thread] {
            std::string own = "own" + std::to_string(thread);
            for (int i = 0; i < 300; ++i) {
                store->SetInt(own, i);
                store->Set("shared", TextOf(i % 5));
                if (i % 7 == 0) store->Commit();
                if (i % 50 == 0 && !store->Flush()) ++wrong;
                if (store->GetInt(own) != i) ++wrong;
                std::string shared = *store->Get("shared");
                if (shared != TextOf(std::atoi(shared.c_str()))) ++wrong;
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
    store.reset();
    store = Open();
    for (int thread = 0; thread < 4; ++thread) EXPECT_EQ(store->GetInt("own" + std::to_string(thread)), 299);
}

TEST_F(KeyValueStoreTest, AFolderThatCantBeUsedStillLetsThePlayerPlay) {
    PutBytes(folder.path + "/file", "x");
    auto store = KeyValueStore::Open(folder.path + "/file/below");
    Save(*store, 1);
    EXPECT_FALSE(store->Flush());
    EXPECT_EQ(WhichSave(*store), 1);
    // The way is free now, and nothing has to be changed again.
    std::filesystem::remove(folder.path + "/file");
    std::filesystem::create_directories(folder.path + "/file/below");
    EXPECT_TRUE(store->Flush());
}
