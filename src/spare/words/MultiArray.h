/*
 * Keeps all elements in one vector and turns an index into a position there, after checking each
 * part of the index against its length.
 */
#pragma once
// A table of values with two or three dimensions. The last index changes fastest in memory and in ForEachIndex().
#include <array>
#include <stdexcept>
#include <vector>

template <class T, size_t N>
class MultiArray {
public:
    using Index = std::array<int, N>;

    MultiArray() = default;
    explicit MultiArray(Index lengths, T value = T())
        : _lengths(lengths), _items(size_t(std::accumulate(lengths.begin(), lengths.end(), 1, std::multiplies<>())), value) {}

    int GetLength(int dimension) const { return _lengths[size_t(dimension)]; }
    const Index& Lengths() const { return _lengths; }
    T& operator[](const Index& index) { return _items[Place(index)]; }
    const T& operator[](const Index& index) const { return _items[Place(index)]; }
    friend bool operator==(const MultiArray&, const MultiArray&) = default;

    // Calls visit(index) for each element.
    template <class F>
    static void ForEachIndex(const Index& lengths, F&& visit) {
        // Without this test, a length of 0 would still visit index 0 and then count past the end
        // of its dimension.
        if (std::any_of(lengths.begin(), lengths.end(), [](int length) { return length <= 0; })) return;
        Index index{};
        for (;;) {
            visit(index);
            // Counts like an odometer: with lengths {2, 3}, {0, 2} is followed by {1, 0}. After
            // {1, 2} both parts wrap, d reaches 0 and the walk ends.
            size_t d = N;
            while (d > 0 && ++index[d - 1] == lengths[d - 1]) index[--d] = 0;
            if (d == 0) return;
        }
    }

private:
    // With lengths {2, 3}, {1, 2} gives 1 * 3 + 2 = 5. Each part is checked by itself, because {0,
    // 3} would otherwise land on {1, 0}.
    size_t Place(const Index& index) const {
        size_t place = 0;
        for (size_t d = 0; d < N; ++d) {
            if (index[d] < 0 || index[d] >= _lengths[d]) throw std::out_of_range("MultiArray");
            place = place * size_t(_lengths[d]) + size_t(index[d]);
        }
        return place;
    }
    Index _lengths{};
    std::vector<T> _items;
};
