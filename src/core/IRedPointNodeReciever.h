#pragma once
#include "core/Kinds.h"

// Shows a badge on a button, a tab or a row of a list.
struct IRedPointNodeReciever {
    virtual void SetRed(eRedPointType type) = 0;

protected:
    ~IRedPointNodeReciever() = default;
};
