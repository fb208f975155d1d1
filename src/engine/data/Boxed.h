#pragma once
// Holds a part of a record. The record's header just declares the part's type, so a change of the part recompiles only the files that use
// it. The part always exists, is copied with its owner, and keeps its address when a value is assigned: `player.aquariumInfo->buildings`.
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
