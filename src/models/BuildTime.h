#pragma once
// The time at which a building will be finished. Records contain it twice: as text in local time, and as Unix time, so that the remaining
// time stays the same when the player changes the time zone.
#include "core/Kinds.h"
#include "core/TimeUtils.h"
#include "engine/time/Clock.h"
#include "models/BuildPanels.h"

struct BuildTime {
    std::string& text;
    int64_t& utc;  // Unix time; 0 before building begins, and in records of older versions

    DateTime End() const { return utc ? Clock::ToLocal(DateTime::FromUnix(utc)) : TimeUtils::GetDateTime(text); }
    bool Set(DateTime end) {  // returns whether the time has changed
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
