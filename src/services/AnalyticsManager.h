#pragma once
// Hands the game's events to whoever counts them. Nobody does yet.
#include "framework/IMgr.h"

class AnalyticsManager : public IMgr {
public:
    void Init() override {}
    bool IsInited() override { return true; }
    bool CanSkip() override { return true; }
    void Dispose() override {}
    const char* FullName() const override { return "AnalyticsManager"; }
};
