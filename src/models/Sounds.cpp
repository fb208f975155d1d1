#include "models/Sounds.h"

#include "engine/audio/Audio.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"

void PlaySound(const std::string& name) {
    if (Mgr::audioMgr()) Mgr::audioMgr()->PlaySound(name, true, 1);
}

static bool IsHeard(const char* name) { return Audio::Get().Find(name) != Mixer::None; }

static void PlayOnce(const char* name) {
    if (!IsHeard(name)) PlaySound(name);
}
void PlayBuilt() { PlayOnce("unlock"); }
void PlayRise(bool isLeap) { PlayOnce(isLeap ? "Evolve" : "upgrade"); }

void PlayTinkle() {
    if (!IsHeard("marrowby_coins_collect")) PlaySound("getMoney");
}
