#pragma once
// When a building that takes its time is finished. Records keep the player's clock as text, and the moment itself beside it: who
// lands in another time zone finds his building site as he left it.
#include "core/Kinds.h"
#include "core/TimeUtils.h"
#include "engine/time/Clock.h"
#include "models/BuildPanels.h"

struct BuildTime {
    std::string& text;
    int64_t& utc;  // Unix time; 0 in records from before it was kept

    DateTime End() const { return utc ? Clock::ToLocal(DateTime::FromUnix(utc)) : TimeUtils::GetDateTime(text); }
    bool Set(DateTime end) {  // false when it stays as it was
        text = TimeUtils::GetDateTimeStr(end);
        int64_t before = std::exchange(utc, Clock::ToUtc(end).ToUnix());
        return utc != before;
    }
    float SecondsLeft(BuildProgress progress, float whole) const {
        if (progress == BuildProgress::Lock) return whole;
        if (progress == BuildProgress::Unlock) return 0;
        return std::clamp(float(End().SecondsSince(TimeUtils::GetDateTime())), 0.0f, whole);
    }
};

inline void BeginBuilding(IBuildPanelModel& building) {
    building.SetUnlockTime(TimeUtils::GetDateTime().AddSeconds(building.GetUnlockTimeSceonds()));
    building.SetBuildProgress(BuildProgress::Build);
}
