#pragma once
// Keeps recently used values by a text key. Using a value moves it to the newer half. When that is full, it becomes the older half, and the
// previous older half is dropped.
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

template <class V>
class RecentCache {
public:
    explicit RecentCache(size_t half) : half(half) {}

    // Null when the key isn't there. The pointer is valid until the next call.
    V* Find(std::string_view key) {
        if (auto found = newer.find(key); found != newer.end()) return &found->second;
        auto found = older.find(key);
        if (found == older.end()) return nullptr;
        auto node = older.extract(found);
        MakeRoom();
        return &newer.insert(std::move(node)).position->second;
    }

    V& Add(std::string_view key, V value) {
        MakeRoom();
        return newer.insert_or_assign(std::string(key), std::move(value)).first->second;
    }

    void Clear() {
        newer.clear();
        older.clear();
    }

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    using Map = std::unordered_map<std::string, V, Hash, std::equal_to<>>;

    void MakeRoom() {
        if (newer.size() < half) return;
        std::swap(newer, older);
        newer.clear();
    }

    size_t half;
    Map newer, older;
};
