#pragma once
// The tree below both tries: one character a step, children in the order in which they were added.
#include "engine/text/Unicode.h"

namespace Client::Utility::Trie {

template <class Node>
struct TrieNodeBase {
    char16_t Key = u' ';
    bool IsTerminal = false;  // a key ends here
    Node* Parent = nullptr;
    std::vector<std::unique_ptr<Node>> Children;

    Node* Child(char16_t key) const {
        for (const auto& child : Children)
            if (child->Key == key) return child.get();
        return nullptr;
    }
    Node& GetOrAdd(char16_t key) {
        if (Node* child = Child(key)) return *child;
        Children.push_back(std::make_unique<Node>());
        Node& child = *Children.back();
        child.Key = key;
        child.Parent = Self();
        return child;
    }
    // By their characters: negative, 0 or positive. Nobody comes after everybody.
    int CompareTo(const Node* other) const { return other ? int(Key) - int(other->Key) : -1; }
    Node* Walk(std::u16string_view keys) {
        Node* node = Self();
        for (char16_t key : keys)
            if (!(node = node->Child(key))) break;
        return node;
    }
    // The characters from the top down to this node.
    std::u16string Path() const {
        std::u16string path;
        for (const TrieNodeBase* node = this; node->Parent; node = node->Parent) path += node->Key;
        return {path.rbegin(), path.rend()};
    }
    // No key ends here any more: what only led here goes too.
    void Remove() {
        IsTerminal = false;
        if (!Children.empty() || !Parent) return;
        Node* parent = Parent;
        std::erase_if(parent->Children, [this](const auto& child) { return child.get() == this; });
        if (!parent->IsTerminal) parent->Remove();
    }

private:
    Node* Self() { return static_cast<Node*>(this); }
};

// The nodes at and below one at which keys end, found one by one as the loop goes on; a node comes before those below it.
template <class Node>
class TerminalNodes {
public:
    explicit TerminalNodes(Node* top) : _top(top) {}
    explicit operator bool() const { return _top; }  // false when there is no such node

    class Iterator {
    public:
        Iterator(Node* top, Node* node) : _top(top), _node(node) { SkipInner(); }
        Node& operator*() const { return *_node; }
        Iterator& operator++() {
            Step();
            SkipInner();
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _node != other._node; }

    private:
        void SkipInner() {
            while (_node && !_node->IsTerminal) Step();
        }
        void Step() {
            if (!_node->Children.empty()) {
                _node = _node->Children.front().get();
                return;
            }
            for (; _node != _top; _node = _node->Parent) {
                auto& siblings = _node->Parent->Children;
                auto next = std::find_if(siblings.begin(), siblings.end(), [this](const auto& child) { return child.get() == _node; }) + 1;
                if (next != siblings.end()) {
                    _node = next->get();
                    return;
                }
            }
            _node = nullptr;
        }
        Node* _top;
        Node* _node;
    };
    Iterator begin() const { return {_top, _top}; }
    Iterator end() const { return {_top, nullptr}; }

private:
    Node* _top;
};

}  // namespace Client::Utility::Trie
