#pragma once
// The nodes of both tries: one for each character, with children in the order in which they were added.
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
    // Compares the characters; the result is negative, 0 or positive. Null comes last.
    int CompareTo(const Node* other) const { return other ? int(Key) - int(other->Key) : -1; }
    Node* Walk(std::u16string_view keys) {
        Node* node = Self();
        for (char16_t key : keys)
            if (!(node = node->Child(key))) break;
        return node;
    }
    // The characters from the root to this node.
    std::u16string Path() const {
        std::u16string path;
        for (const TrieNodeBase* node = this; node->Parent; node = node->Parent) path += node->Key;
        return {path.rbegin(), path.rend()};
    }
    // Removes the key that ends here, and the nodes that only led to it.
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

// The nodes at which keys end, from `top` downwards. A node comes before those below it. Don't change the trie during a loop over them.
template <class Node>
class TerminalNodes {
public:
    explicit TerminalNodes(Node* top) : _top(top) {}
    explicit operator bool() const { return _top; }  // false when `top` is null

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
