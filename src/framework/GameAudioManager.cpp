#include "framework/GameAudioManager.h"

#include "core/EvtDispatcher.h"
#include "engine/audio/Audio.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"

namespace CFramework {

namespace {
// Positions of distant waves. The first wave of a scene is heard nearby instead.
const Vector3 SeawavePos[] = {{50, 0, -40}, {50, 0, -20}, {50, 0, -10}, {50, 0, 0}, {50, 0, 40}, {50, 0, 20}, {50, 0, 10}};
}  // namespace

void AudioManager::Init() {
    if (soundV != -1) return;
    settingInfo = settings_->Load();
    soundV = settingInfo.sound ? settingInfo.soundAdjust : 0;
    musicV = settingInfo.bgm ? settingInfo.bgmAdjust : 0;
    settings_->Save(settingInfo);
}

void AudioManager::RefreshVol() {
    if (soundV != -1 && musicV != -1) return;
    settingInfo = settings_->Load();
    soundV = settingInfo.sound ? 1 : 0;
    musicV = settingInfo.bgm ? 1 : 0;
}

void AudioManager::Dispose() { Audio::Get().StopAll(); }

static float PartOf(float volume, float whole) { return whole > 0 ? volume / whole : 1; }

// ---------------------------------------------------------------- music
void AudioManager::PlayMusic(const std::string& name, float v) {
    EvtDispatcher::Trigger(Events::OnPlayBGM);
    wanted_ = name;
    wantedPart_ = PartOf(v, settingInfo.bgmAdjust);
    std::erase_if(musicSources, [](const auto& source) { return !Audio::Get().IsPlaying(source.second); });
    if (musicV == 0 || musicSources.contains(name)) return;
    Mixer::Options options;
    options.volume = v;
    options.loop = true;
    options.fadeIn = 0.5f;
    if (Mixer::Voice voice = Audio::Get().Play(name, options)) {
        musicSources[name] = voice;
        KeepPart(voice, wantedPart_);
    }
}

void AudioManager::StopMusic(const std::string& name) {
    if (wanted_ == name) wanted_.clear();
    auto found = musicSources.find(name);
    if (found == musicSources.end()) return;
    Audio::Get().Stop(found->second, 0.5f);
    musicSources.erase(found);
}

void AudioManager::StopAllBgm() {
    for (auto& [name, voice] : std::exchange(musicSources, {})) Audio::Get().Stop(voice, 0.5f);
}

void AudioManager::InitEar() {
    StopAllBgm();
    wanted_.clear();
    seawavePlayed_ = false;
    sounds_.clear();
}

// ---------------------------------------------------------------- sounds
void AudioManager::GetClip(const std::string& name, const Callback<void(const Mixer::Clip&)>& callback) {
    if (auto clip = Audio::FindClip(name)) callback(*clip);
}

bool AudioManager::IsSoundCDOK(const std::string& name) const {
    auto last = soundPlayTime.find(name);
    return last == soundPlayTime.end() || last->second + SOUND_CD < Clock::RealNow();
}

bool AudioManager::IsHeard(const std::string& name) const {
    auto voices = sounds_.find(name);
    return voices != sounds_.end() && std::ranges::any_of(voices->second, [](Mixer::Voice voice) { return Audio::Get().IsPlaying(voice); });
}

std::string AudioManager::NextVariant(const std::string& name) {
    int& turn = lastVariants_[name];
    std::string brother = fmt::format("{}-{}", name, ++turn);
    if (Audio::FindClip(brother)) return brother;
    turn = 1;
    return name;
}

void AudioManager::PlaySound(const std::string& name, float v, bool) {
    RefreshVol();
    if (soundV <= 0 || !IsSoundCDOK(name)) return;
    auto& voices = sounds_[name];
    std::erase_if(voices, [](Mixer::Voice voice) { return !Audio::Get().IsPlaying(voice); });
    if (int(voices.size()) >= MAX_SOUND_POOL_SIZE) {  // stop the oldest one
        Audio::Get().Stop(voices.front());
        voices.erase(voices.begin());
    }
    Mixer::Options options;
    options.volume = v;
    if (name == "Seawave" && std::exchange(seawavePlayed_, true))
        options.emitter = Mixer::Emitter{SeawavePos[Random::Shared().Range(0, int(std::size(SeawavePos)))], 10, 80};
    if (Mixer::Voice voice = Audio::Get().Play(NextVariant(options.emitter ? "Seawave-far" : name), options)) {
        voices.push_back(voice);
        KeepPart(voice, PartOf(v, soundV));
    }
    AddSoundPlayTime(name, Clock::RealNow());
}

void AudioManager::PlaySound(const std::string& name, bool autoDestroy, float variable) {
    PlaySound(name, settingInfo.sound ? settingInfo.soundAdjust * variable : 0, autoDestroy);
}

// ---------------------------------------------------------------- settings
void AudioManager::SetVolumes(bool music, float v) {
    Mixer& mixer = Audio::Get();
    for (Mixer::Voice voice : mixer.Playing())
        if (mixer.Name(voice).starts_with("BGM") == music) {
            auto part = parts_.find(voice);
            mixer.SetVolume(voice, part == parts_.end() ? v : v * part->second);
        }
}

void AudioManager::KeepPart(Mixer::Voice voice, float part) {
    std::erase_if(parts_, [](const auto& known) { return !Audio::Get().IsPlaying(known.first); });
    if (part != 1) parts_[voice] = part;
}

void AudioManager::EnableSound(bool flag) {
    settingInfo.sound = flag;
    soundV = flag ? settingInfo.soundAdjust : 0;
    settings_->Save(settingInfo);
    SetVolumes(false, soundV);
}

void AudioManager::EnableMusic(bool flag) {
    settingInfo.bgm = flag;
    musicV = flag ? settingInfo.bgmAdjust : 0;
    settings_->Save(settingInfo);
    SetVolumes(true, musicV);
    if (flag && !wanted_.empty()) PlayMusic(std::string(wanted_), musicV * wantedPart_);  // starts a track that was requested while music was off
}

void AudioManager::SetVoiceAdjust(float value) {
    if (settingInfo.soundAdjust == value && settingInfo.bgmAdjust == value) return;
    settingInfo.soundAdjust = settingInfo.bgmAdjust = value;
    if (settingInfo.sound) soundV = value;
    if (settingInfo.bgm) musicV = value;
    settings_->Save(settingInfo);
    SetVolumes(false, soundV);
    SetVolumes(true, musicV);
}

}  // namespace CFramework
