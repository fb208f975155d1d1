#include "spare/trie/Trie.h"

namespace Client::Utility::Trie {

void Trie::Add(std::string_view word) {
    if (word.empty()) return Log::Error("Word is empty or null.");
    TrieNode* node = _root.get();
    for (char16_t key : Unicode::ToUtf16(word)) node = &node->GetOrAdd(key);
    if (node->IsTerminal) return Log::Error("Word already exists in Trie.");
    node->IsTerminal = true;
    ++_count;
}

void Trie::Remove(std::string_view word) {
    if (word.empty()) return Log::Error("Word is empty or null.");
    TrieNode* node = _root->Walk(Unicode::ToUtf16(word));
    if (!node || !node->IsTerminal) return Log::Error("Word doesn't belong to trie.");
    --_count;
    node->Remove();
}

bool Trie::ContainsWord(std::string_view word) {
    if (word.empty()) Log::Error("Word is empty or null.");
    TrieNode* node = _root->Walk(Unicode::ToUtf16(word));
    return node && node->IsTerminal;
}

bool Trie::ContainsPrefix(std::string_view prefix) {
    if (prefix.empty()) Log::Error("Prefix is either null or empty.");
    return !prefix.empty() && _root->Walk(Unicode::ToUtf16(prefix));
}

std::vector<std::string> Trie::SearchByPrefix(std::string_view prefix) {
    std::vector<std::string> words;
    if (prefix.empty()) Log::Error("Prefix is either null or empty.");
    TrieNode* top = prefix.empty() ? nullptr : _root->Walk(Unicode::ToUtf16(prefix));
    if (top)
        for (TrieNode& node : TerminalNodes(top)) words.push_back(node.Word());
    return words;
}

void Trie::Clear() {
    _count = 0;
    _root = std::make_unique<TrieNode>();
}

}  // namespace Client::Utility::Trie
