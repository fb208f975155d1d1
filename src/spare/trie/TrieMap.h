#pragma once
// Records by key. Each character of a key is a node, so a change of "Shop/FreeBox" also reaches the badge at "Shop". A badge can be bound
// to each key.
#include "core/DebugMode.h"
#include "core/IRedPointNodeReciever.h"
#include "engine/scene/Ref.h"
#include "spare/trie/TrieNode.h"

namespace Client::Utility::Trie {

// The codes of a key's characters. Use only ASCII: other characters are stored as "?", and UpdateWord() doesn't find them.
using KeyList = std::vector<int16_t>;

template <class TRecord>
struct TrieMapNode : TrieNodeBase<TrieMapNode<TRecord>> {
    TRecord Record{};
    Ref<IRedPointNodeReciever> reciever;

    KeyList Word() const {
        std::u16string path = this->Path();
        return {path.begin(), path.end()};
    }
    void SetRed() {
        if (reciever) reciever->SetRed(eRedPointType(int(Record)));
    }
    // Shows the larger of its own record and `other`, then clears its record.
    void Compare(const TRecord& other) {
        if (int(Record) < int(other)) Record = other;
        SetRed();
        Record = TRecord{};
    }
};

template <class TRecord>
class TrieMap {
public:
    using Node = TrieMapNode<TRecord>;

    int Count() const { return _count; }
    bool IsEmpty() const { return _count == 0; }

    // A key that already exists keeps its record.
    void Add(std::string_view word, TRecord record) { Add(AnalyzeWord(word), std::move(record)); }
    void Add(const KeyList& word, TRecord record) {
        if (word.empty()) return Log::Error("Word is empty or null");
        Node* node = _root.get();
        for (int16_t code : word) node = &node->GetOrAdd(char16_t(code));
        if (node->IsTerminal) {
            if (DataStatic::isDebuggerModel()) Log::Warning("{} already exists in Trie.", ToText(word));
            return;
        }
        ++_count;
        node->IsTerminal = true;
        node->Record = std::move(record);
    }

    // Stores the record at its key. Each badge on the path to the key shows the larger of its own record and the new one, and then its own
    // record is cleared. These badges change even when the key doesn't exist.
    void UpdateWord(std::string_view word, const TRecord& newRecord) {
        if (word.empty()) return Log::Error("Word is either null or empty.");
        Node* node = _root.get();
        for (char16_t key : Unicode::ToUtf16(word)) {
            if (!(node = node->Child(key))) return;
            node->Compare(newRecord);
        }
        if (!node->IsTerminal) return Log::Error("Word doesn't belong to trie.  ");
        node->Record = newRecord;
        node->SetRed();
    }

    void RegistPoint(std::string_view word, Ref<IRedPointNodeReciever> reciever) { Bind(word, reciever, " doesn't belong to trie. "); }
    void UnRegister(std::string_view word) { Bind(word, {}, " doesn't belong to trie.  "); }

    // Returns true even when the key doesn't exist, which is only logged.
    bool Remove(std::string_view key) { return Remove(AnalyzeWord(key)); }
    bool Remove(const KeyList& word) {
        Node* node = word.empty() ? nullptr : Stored(word);
        if (!node) {
            Log::Error("{}", word.empty() ? "Word is empty or null." : "Word doesn't belong to trie.  ");
            return true;
        }
        --_count;
        node->Remove();
        return true;
    }

    bool ContainsWord(std::string_view word) const { return ContainsKey(AnalyzeWord(word)); }
    bool ContainsKey(const KeyList& word) const {
        TRecord record;
        return SearchByWord(word, record);
    }
    bool Contains(const KeyList& word, const TRecord& record) const {
        TRecord found;
        return SearchByWord(word, found) && found == record;
    }
    bool SearchByWord(const KeyList& word, TRecord& record) const {
        record = TRecord{};
        if (word.empty()) Log::Error("Word is either null or empty. ");
        Node* node = word.empty() ? nullptr : Stored(word);
        if (node) record = node->Record;
        return node;
    }
    bool TryGetValue(const KeyList& word, TRecord& record) const { return SearchByWord(word, record); }
    bool ContainsPrefix(std::string_view prefix) const { return FindPrefix(prefix); }
    // The nodes whose keys begin with `prefix`. There are none when `prefix` is empty.
    TerminalNodes<Node> SearchListByPrefix(std::string_view prefix) const { return TerminalNodes(FindPrefix(prefix)); }

    // Get() logs a missing key and returns an empty record. Set() never adds a key.
    TRecord Get(const KeyList& word) const {
        TRecord record;
        if (!SearchByWord(word, record)) Log::Error("key {} not found", ToText(word));
        return record;
    }
    void Set(const KeyList& word, const TRecord& value) { UpdateWord(ToText(word), value); }

    // All stored nodes, with their Word() and Record. A key comes before longer ones that begin with it.
    TerminalNodes<Node> Nodes() const { return TerminalNodes(_root.get()); }
    std::vector<KeyList> Keys() const {
        std::vector<KeyList> keys;
        keys.reserve(size_t(_count));
        for (const Node& node : Nodes()) keys.push_back(node.Word());
        return keys;
    }
    std::vector<TRecord> Values() const {
        std::vector<TRecord> values;
        values.reserve(size_t(_count));
        for (const Node& node : Nodes()) values.push_back(node.Record);
        return values;
    }
    // Copies keys and records to `array`, from `index` on. Throws std::out_of_range when they don't fit.
    void CopyTo(std::vector<std::pair<KeyList, TRecord>>& array, size_t index) const {
        if (index > array.size() || array.size() - index < size_t(_count)) throw std::out_of_range("the array is too short for the trie");
        for (const Node& node : Nodes()) array[index++] = {node.Word(), node.Record};
    }
    void Clear() {
        _count = 0;
        _root = std::make_unique<Node>();
    }

private:
    static KeyList AnalyzeWord(std::string_view word) {
        KeyList codes;
        for (char16_t key : Unicode::ToUtf16(word)) codes.push_back(key < 128 ? int16_t(key) : int16_t('?'));
        return codes;
    }
    static std::string ToText(const KeyList& word) { return Unicode::FromUtf16(std::u16string(word.begin(), word.end())); }

    Node* Stored(const KeyList& word) const {
        Node* node = _root->Walk(std::u16string(word.begin(), word.end()));
        return node && node->IsTerminal ? node : nullptr;
    }
    Node* FindPrefix(std::string_view prefix) const {
        if (!prefix.empty()) return _root->Walk(Unicode::ToUtf16(prefix));
        Log::Error("Prefix is either null or empty. ");
        return nullptr;
    }
    void Bind(std::string_view word, Ref<IRedPointNodeReciever> reciever, std::string_view refusal) {
        if (word.empty()) return Log::Error("Word is either null or empty.");
        Node* node = _root->Walk(Unicode::ToUtf16(word));
        if (!node) return;
        if (!node->IsTerminal) return Log::Error("{}{}", word, refusal);
        node->reciever = reciever;
    }

    int _count = 0;
    std::unique_ptr<Node> _root = std::make_unique<Node>();
};

}  // namespace Client::Utility::Trie
