#pragma once
// Base of those models of net fishing that interpret a table's row or the player's record. Call Initialize() first.
template <class T>
class ModelTemplate {
public:
    virtual void Initialize(T& data) { Data = &data; }

protected:
    ~ModelTemplate() = default;
    T* Data = nullptr;
};
