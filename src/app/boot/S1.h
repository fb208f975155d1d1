#pragma once
// Controls a chapter's scene: brings its services up in their order, opens the HUD, and counts the time that was played.
#include "world/WorldRoot.h"

class S1 : public WorldRoot {
    LISTED
public:
    static S1* inst();  // of the chapter that was set up last; none before the first
    void Update() override;
    void OnPause(bool paused) override;

private:
    void Prepare() override;
    void Build() override;
    std::string Music() const override;
    bool HearsSea() const override { return true; }
    void Leave() override;
    void InitUIs();
    void CountPlayTime();

    double begun_ = 0;     // game time at which this chapter began
    int lastGameTime = 0;  // seconds played before
    int64_t minutes_ = 0;
};
