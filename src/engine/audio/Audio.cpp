#include "engine/audio/Audio.h"

#include "engine/Context.h"
#include "engine/assets/Assets.h"

namespace {
struct State {
    bool card = false;
    std::unique_ptr<Mixer> mixer;
};
}  // namespace

std::optional<Mixer::Clip> Audio::FindClip(std::string_view name) {
    if (!Assets::Exists("Audio", name)) return std::nullopt;
    return Mixer::Clip{Assets::PathOf("Audio", name), Assets::SoundLength(name)};
}

void Audio::UseSoundCard(bool on) { Context::Of<State>().card = on; }

Mixer& Audio::Get() {
    State& s = Context::Of<State>();
    if (!s.mixer) s.mixer = std::make_unique<Mixer>(FindClip, s.card ? Mixer::Output::SoundCard : Mixer::Output::Silent);
    return *s.mixer;
}

void Audio::SetPaused(bool paused) {
    if (auto& mixer = Context::Of<State>().mixer) mixer->SetPaused(paused);
}

void Audio::Step(float realSeconds) {
    if (auto& mixer = Context::Of<State>().mixer) mixer->Update(realSeconds);
}
