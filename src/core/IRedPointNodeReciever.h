#pragma once
#include "core/Kinds.h"

// A widget that can show a badge: a button, a tab or a row of a list.
struct IRedPointNodeReciever {
    virtual void SetRed(eRedPointType type) = 0;

protected:
    ~IRedPointNodeReciever() = default;
};
