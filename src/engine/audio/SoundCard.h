#pragma once
// The only class that uses the sound hardware. It reads sounds in the background, plays each on its own channel with a loudness for each
// ear, and changes the loudness without clicks.
#include <atomic>
#include <cstdint>
#include <future>
#include <memory>
#include <string>

class SoundCard {
public:
    // A sound in memory, or on its way there.
    class Recording;
    // The result is null when there is no card. It waits until no other SoundCard is open or being opened. When the sound server hangs, it
    // comes late or never.
    static std::future<std::unique_ptr<SoundCard>> Open();
    ~SoundCard();
    // Call once a frame. True when the card was unplugged or its sound server has ended: then open another one.
    bool IsLost(float seconds);
    // Whether the card requests no samples now. Sounds that start meanwhile would all be heard together when it continues.
    bool IsResting() const;

    // Starts to read the file unless it is in memory. With `keep` it stays there; otherwise it is removed when nothing plays it.
    std::shared_ptr<Recording> Load(const std::string& path, bool keep);
    static bool IsReady(const Recording& recording);
    // Why the sound can't be played; empty when it can, or while it is being read.
    static std::string Fault(const Recording& recording);

    // The number of a channel for the functions below, which ignore one that has ended. When all channels are in use, the oldest sound that
    // doesn't loop is stopped.
    using Channel = std::uint32_t;
    Channel Start(const std::shared_ptr<Recording>& recording, bool loop, float left, float right);
    void SetLoudness(Channel channel, float left, float right);
    void End(Channel channel);
    void SetPaused(bool paused);
    void Update();   // call once a frame: releases channels that have ended

private:
    struct State;
    explicit SoundCard(std::unique_ptr<State> state);
    static std::unique_ptr<SoundCard> OpenNow();
    std::unique_ptr<State> _state;
};
