#pragma once
// The one place that talks to the sound hardware. It reads sounds in the background, plays each on a
// channel of its own with a loudness per ear, and changes loudness without clicks.
#include <atomic>
#include <cstdint>
#include <future>
#include <memory>
#include <string>

class SoundCard {
public:
    // A sound in memory, or on its way there.
    class Recording;
    // Nothing when there is no card. While another one is open, or on its way, it waits for that; a server that hangs answers late or never.
    static std::future<std::unique_ptr<SoundCard>> Open();
    ~SoundCard();
    // Once a frame. True: it was unplugged or its server has ended, and another one has to be opened.
    bool IsLost(float seconds);
    bool IsResting() const;  // it asks for nothing: what began now would be heard together with all else when it goes on

    // Starts reading unless it is in memory. Kept ones stay there, others go when they are silent.
    std::shared_ptr<Recording> Load(const std::string& path, bool keep);
    static bool IsReady(const Recording& recording);
    // Why it cannot be heard; empty while it can.
    static std::string Fault(const Recording& recording);

    // A number for the calls below, which ignore one that has ended. When all channels are taken, the
    // oldest sound that does not loop gives way.
    using Channel = std::uint32_t;
    Channel Start(const std::shared_ptr<Recording>& recording, bool loop, float left, float right);
    void SetLoudness(Channel channel, float left, float right);
    void End(Channel channel);
    void SetPaused(bool paused);
    void Update();   // once a frame: lets go of what has ended

private:
    struct State;
    explicit SoundCard(std::unique_ptr<State> state);
    static std::unique_ptr<SoundCard> OpenNow();
    std::unique_ptr<State> _state;
};
