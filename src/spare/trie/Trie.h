#pragma once
// A set of words that also finds all words with a given beginning.
#include "spare/trie/TrieNode.h"

namespace Client::Utility::Trie {

struct TrieNode : TrieNodeBase<TrieNode> {
    std::string Word() const { return Unicode::FromUtf16(Path()); }
};

class Trie {
public:
    int Count() const { return _count; }
    bool IsEmpty() const { return _count == 0; }

    void Add(std::string_view word);
    void Remove(std::string_view word);
    bool ContainsWord(std::string_view word);
    bool ContainsPrefix(std::string_view prefix);
    // Empty when no word begins with `prefix`, or when `prefix` is empty.
    std::vector<std::string> SearchByPrefix(std::string_view prefix);
    void Clear();
    // Finds the words during the loop, so the trie must not change meanwhile.
    TerminalNodes<TrieNode> Nodes() { return TerminalNodes(_root.get()); }

private:
    int _count = 0;
    std::unique_ptr<TrieNode> _root = std::make_unique<TrieNode>();
};

}  // namespace Client::Utility::Trie
