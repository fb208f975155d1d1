#include "engine/audio/Audio.h"

#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/render/WorldCamera.h"

namespace {
struct AudioState {
    bool card = false;
    std::unique_ptr<Mixer> mixer;
};
}  // namespace

std::optional<Mixer::Clip> Audio::FindClip(std::string_view name) {
    if (!Assets::Exists("Audio", name)) return std::nullopt;
    return Mixer::Clip{Assets::PathOf("Audio", name), Assets::SoundLength(name)};
}

void Audio::UseSoundCard(bool on) { Context::Of<AudioState>().card = on; }

Mixer& Audio::Get() {
    AudioState& s = Context::Of<AudioState>();
    if (!s.mixer) s.mixer = std::make_unique<Mixer>(FindClip, s.card ? Mixer::Output::SoundCard : Mixer::Output::Silent);
    return *s.mixer;
}

void Audio::SetPaused(bool paused) {
    if (auto& mixer = Context::Of<AudioState>().mixer) mixer->SetPaused(paused);
}

void Audio::Step(float realSeconds) {
    auto& mixer = Context::Of<AudioState>().mixer;
    if (!mixer) return;
    // Players hear what they look at: their ears are on the ground in the middle of the view.
    if (const WorldCamera* camera = WorldCamera::Active()) {
        CameraView view = camera->View();
        mixer->SetListener(Ray{view.position, view.turn * Vector3(0, 0, 1)}.AtHeight(0), view.Right());
    }
    mixer->Update(realSeconds);
}
