#pragma once
// How long a building that takes its time still needs.
#include "core/Kinds.h"
#include "core/TimeUtils.h"

inline float SecondsOfBuildingLeft(BuildProgress progress, const std::string& end, float whole) {
    if (progress == BuildProgress::Lock) return whole;
    if (progress == BuildProgress::Unlock) return 0;
    return std::max(float(TimeUtils::GetDateTime(end).SecondsSince(TimeUtils::GetDateTime())), 0.0f);
}
