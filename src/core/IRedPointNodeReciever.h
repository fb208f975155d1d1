#pragma once
#include "core/Kinds.h"

// Something that shows a badge: the marker on a button, a tab or a list row.
struct IRedPointNodeReciever {
    virtual void SetRed(eRedPointType type) = 0;

protected:
    ~IRedPointNodeReciever() = default;
};
