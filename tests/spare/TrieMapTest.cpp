#include "spare/trie/TrieMap.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "spare/trie/Trie.h"

using Client::Utility::Trie::KeyList;
using Client::Utility::Trie::Trie;
using Client::Utility::Trie::TrieMap;

namespace {
struct TrieMapTest : testing::Test {
    Context fresh;
    TrieMap<int> map;
    void SetUp() override {
        Log::SetQuiet(true);
        Log::Clear();
    }
    void TearDown() override { Log::SetQuiet(false); }

    std::vector<int> Below(std::string_view prefix) {
        std::vector<int> records;
        for (auto& node : map.SearchListByPrefix(prefix)) records.push_back(node.Record);
        return records;
    }
};

struct View : Tracked, IRedPointNodeReciever {
    std::vector<int> shown;
    void SetRed(eRedPointType type) override { shown.push_back(int(type)); }
};
}  // namespace

TEST_F(TrieMapTest, KeepsNodesThatOtherKeysNeed) {
    map.Add("a", 1);
    map.Add("ab", 2);
    map.Add("abcd", 3);
    map.Remove("abcd");
    EXPECT_FALSE(map.ContainsPrefix("abc"));
    EXPECT_TRUE(map.ContainsWord("ab"));
    map.Remove("a");
    EXPECT_EQ(map.Count(), 1);
    EXPECT_FALSE(map.ContainsWord("a"));
    EXPECT_TRUE(map.ContainsPrefix("a"));
    map.Remove("ab");
    EXPECT_FALSE(map.ContainsPrefix("a"));
    map.Remove("ab");
    EXPECT_EQ(Log::Find("Word doesn't belong to trie.  ").size(), 1u);
    EXPECT_TRUE(map.IsEmpty());
}

TEST_F(TrieMapTest, ListsAllKeysOrThoseWithAPrefix) {
    for (auto [key, record] : {std::pair("b", 9), {"a", 1}, {"ac", 3}, {"ab", 2}, {"abx", 4}}) map.Add(key, record);
    EXPECT_EQ(Below("a"), (std::vector{1, 3, 2, 4}));
    EXPECT_EQ(Below("ab"), (std::vector{2, 4}));
    EXPECT_FALSE(map.SearchListByPrefix("x"));
    EXPECT_EQ(map.Values(), (std::vector{9, 1, 3, 2, 4}));
    EXPECT_EQ(map.Keys()[2], (KeyList{'a', 'c'}));
    EXPECT_TRUE(map.Contains({'a', 'c'}, 3));
    EXPECT_FALSE(map.Contains({'a', 'c'}, 2));
    std::vector<std::pair<KeyList, int>> pairs(6);
    map.CopyTo(pairs, 1);
    EXPECT_EQ(pairs[0].second, 0);
    EXPECT_EQ(pairs[5], (std::pair(KeyList{'a', 'b', 'x'}, 4)));
    EXPECT_THROW(map.CopyTo(pairs, 2), std::out_of_range);
    EXPECT_TRUE(map.Remove("never there"));
    map.Clear();
    EXPECT_TRUE(map.Keys().empty());
}

TEST_F(TrieMapTest, ShowsAChangeAlongTheWholeKey) {
    View a, ab;
    map.Add("a", 2);
    map.Add("ab", 0);
    map.RegistPoint("a", &a);
    map.RegistPoint("ab", &ab);
    map.UpdateWord("ab", 1);
    EXPECT_EQ(a.shown, (std::vector{2}));
    EXPECT_EQ(ab.shown, (std::vector{1, 1}));
    EXPECT_EQ(map.Get({'a'}), 0);
    EXPECT_EQ(map.Get({'a', 'b'}), 1);

    map.UnRegister("ab");
    map.Set({'a', 'b'}, 2);
    EXPECT_EQ(ab.shown.size(), 2u);
    EXPECT_EQ(a.shown.back(), 2);
    map.UpdateWord("xyz", 1);
    EXPECT_TRUE(Log::Find("").empty());
}

TEST_F(TrieMapTest, LogsWhatItRefuses) {
    map.Add("", 1);
    map.Add("abc", 1);
    map.Add("abc", 2);
    map.UpdateWord("ab", 1);
    View view;
    map.RegistPoint("ab", &view);
    EXPECT_EQ(map.Get({'x'}), 0);
    EXPECT_EQ(map.Get({'a', 'b', 'c'}), 1);
    std::vector<std::string> expected = {"error: Word is empty or null", "error: Word doesn't belong to trie.  ", "error: ab doesn't belong to trie. ", "error: key x not found"};
    EXPECT_EQ(Log::Find(""), expected);
    map.Add("é", 5);
    EXPECT_TRUE(map.ContainsWord("?"));
    EXPECT_FALSE(map.ContainsPrefix("é"));
}

TEST_F(TrieMapTest, KeepsAllLettersInTheWordSet) {
    Trie words;
    for (const char* word : {"été", "étude", "eel", "été"}) words.Add(word);
    EXPECT_EQ(words.Count(), 3);
    EXPECT_EQ(Log::Find("Word already exists in Trie.").size(), 1u);
    EXPECT_EQ(words.SearchByPrefix("ét"), (std::vector<std::string>{"été", "étude"}));
    EXPECT_TRUE(words.SearchByPrefix("").empty());
    words.Remove("été");
    EXPECT_FALSE(words.ContainsWord("été"));
    EXPECT_TRUE(words.ContainsPrefix("ét"));
}
