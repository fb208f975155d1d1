#pragma once
// What net fishing's models have in common: each gives a row of a table, or the player's record, its meaning.
template <class T>
class ModelTemplate {
public:
    virtual void Initialize(T& data) { Data = &data; }

protected:
    ~ModelTemplate() = default;
    T* Data = nullptr;
};
