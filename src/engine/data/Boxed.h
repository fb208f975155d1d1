#pragma once
// A part of a record that its header only names, so that a change of the part compiles nobody but those who use it. It is always there,
// copied with its owner, and keeps its place: `player.aquariumInfo->buildings`.
#include <memory>

template <class T>
class Boxed {
public:
    Boxed() : value_(std::make_unique<T>()) {}
    Boxed(const Boxed& other) : value_(std::make_unique<T>(*other)) {}
    Boxed& operator=(const Boxed& other) { return *value_ = *other, *this; }

    T& operator*() { return *value_; }
    T* operator->() { return value_.get(); }
    operator T&() { return *value_; }
    const T& operator*() const { return *value_; }
    const T* operator->() const { return value_.get(); }
    operator const T&() const { return *value_; }

private:
    std::unique_ptr<T> value_;
};
