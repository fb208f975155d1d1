#pragma once
// Badges that are turned on again whenever a view registers in the tree.
#include "core/Kinds.h"
#include "engine/data/Fields.h"

struct RedPoint {
    std::string path;
    eRedPointType redPointType = eRedPointType::None;
    FIELDS(path, redPointType)
};
struct RedPointInfo {
    std::vector<RedPoint> redpoints;
    FIELDS(redpoints)
    void InitDefault() { redpoints.clear(); }
};
