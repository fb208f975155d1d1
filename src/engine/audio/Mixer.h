#pragma once
// Everything the player hears: any number of sounds at once, among them looping tracks, flat or
// placed in the world. What "plays" is decided by the clock handed to Update alone, so a run without
// a sound card, or faster than life, gives the same answers and is only silent.
// Main thread only.
#include "engine/Math.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Mixer {
public:
    struct Clip {
        std::string path;   // an Ogg Vorbis file
        float length = 0;   // seconds
    };
    // Finds a clip by its name; nothing when there is none.
    using ClipFinder = std::function<std::optional<Clip>(std::string_view name)>;

    // One playing of one clip. Numbers are never used again; a voice that has ended is ignored everywhere.
    using Voice = std::uint32_t;
    static constexpr Voice None = 0;

    // A sound with a place gets quieter with the distance: full up to `near`, halved with each
    // doubling, and no quieter beyond `far`.
    struct Emitter {
        Vector3 position{0};
        float near = 10;
        float far = 80;
    };
    struct Options {
        float volume = 1;
        bool loop = false;
        float fadeIn = 0;                // seconds
        std::optional<Emitter> emitter;  // none: flat, equal in both ears
    };

    enum class Output { SoundCard, Silent };
    explicit Mixer(ClipFinder find, Output output = Output::SoundCard);
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    // None when there is no clip of that name, which is logged once.
    Voice Play(std::string_view name, const Options& options);
    Voice Play(std::string_view name, float volume = 1) { return Play(name, Options{.volume = volume}); }
    void Stop(Voice voice, float fadeOut = 0);
    void StopAll(float fadeOut = 0);
    // False from Stop on, also while its fade is still heard.
    bool IsPlaying(Voice voice) const;

    void SetVolume(Voice voice, float volume, float seconds = 0);
    float Volume(Voice voice) const;   // what was last set; 0 for a voice that has ended
    void SetEmitter(Voice voice, const Emitter& emitter);
    // Where the player's ears are, and which way is their right.
    void SetListener(Vector3 position, Vector3 right = {1, 0, 0});
    Vector3 Listener() const;

    // What plays now, oldest first, and under which name: for rules such as "all music off".
    std::vector<Voice> Playing() const;
    std::string Name(Voice voice) const;
    // The newest voice that plays this clip: looping tracks are kept by name.
    Voice Find(std::string_view name) const;

    // Pausing holds every voice where it is; new ones wait as well.
    void SetPaused(bool paused);
    bool IsPaused() const;

    // Seconds; 0 when there is no such clip.
    float Length(std::string_view name) const;

    // Once a frame, with real seconds: sounds do not follow the time scale.
    void Update(float seconds);

    // False when there is no sound card or it could not be opened, and while a new one is looked for.
    bool IsHeard() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};
