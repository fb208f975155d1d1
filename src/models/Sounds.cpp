#include "models/Sounds.h"

#include "engine/scene/Object.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"

void PlaySound(const std::string& name) {
    if (Mgr::audioMgr()) Mgr::audioMgr()->PlaySound(name, true, 1);
}

static bool IsHeard(const char* name) { return Mgr::audioMgr() && Mgr::audioMgr()->IsHeard(name); }

static void PlayOnce(const char* name) {
    if (!IsHeard(name)) PlaySound(name);
}
void PlayBuilt() { PlayOnce("unlock"); }
void PlayUpgradeSound(bool isJump) { PlayOnce(isJump ? "Evolve" : "upgrade"); }

void PlayCoinSound() {
    if (!IsHeard("marrowby_coins_collect")) PlayOnce("getMoney");
}

void TapInWorld(const std::function<void()>& tap) {
    auto panels = [] { return Mgr::uiMgr() ? Mgr::uiMgr()->GetUIRoot()->ChildCount() : 0; };
    int before = panels();
    tap();
    if (panels() > before) PlaySound("button");
}
