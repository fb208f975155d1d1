#include "models/Sounds.h"

#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"

void PlaySound(const std::string& name) {
    if (Mgr::audioMgr()) Mgr::audioMgr()->PlaySound(name, true, 1);
}
