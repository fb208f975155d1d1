#pragma once
// Base of net fishing's models. Each one interprets a table's row or the player's record; call Initialize() first.
template <class T>
class ModelTemplate {
public:
    virtual void Initialize(T& data) { Data = &data; }

protected:
    ~ModelTemplate() = default;
    T* Data = nullptr;
};
