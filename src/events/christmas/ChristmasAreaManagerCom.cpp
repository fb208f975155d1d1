#include "events/christmas/ChristmasAreaManagerCom.h"

#include "core/components/VibationUtils.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "models/Sounds.h"

FIELDS_OF(ChristmasAreaManagerCom, Component)

void ChristmasAreaManagerCom::OnClick() {
    VibationUtils::VibrateLight();
    Mgr::audioMgr()->PlayTap();
    ChristmasBingoPanel::OpenBingoPanel();
}

void ChristmasAreaManagerCom::ShowAnim(int fullBoards, bool isThere) {
    if (!shown_.insert(fullBoards).second) return;
    if (!isThere) PlaySound("Evolve");
    for (int stage = isThere ? 1 : fullBoards; stage <= fullBoards; ++stage) Grow(stage, isThere);
}

// If `isThere`, skips to the end of the clip, and hides the piece after a "_Close" clip.
void ChristmasAreaManagerCom::Play(const char* piece, const char* clip, bool isThere) {
    GameObject* part = Need<GameObject>(GetChristmasTree(), piece);
    part->SetActive(true);
    auto* player = Need<ClipPlayer>(part);
    player->Play(std::string("ChristmasTree_") + clip);
    if (!isThere) return;
    player->SetNormalizedTime(1);
    if (std::string_view(clip).ends_with("_Close")) part->SetActive(false);
}

void ChristmasAreaManagerCom::Grow(int fullBoards, bool isThere) {
    switch (fullBoards) {
        case 1: return Play("Lv2", "Lv2", isThere), Play("Lv2_7", "Lv2_7_Open", isThere);
        case 2: return Play("Lv3", "Lv3", isThere), Play("Lv3_7", "Lv3_7_Open", isThere);
        case 3: return Play("Lv1", "Lv1_Close", isThere), Play("Lv4", "Lv4", isThere);
        case 4: return Play("Lv5", "Lv5", isThere);
        case 5: return Play("Lv6", "Lv6", isThere);
        case 6:
            if (!isThere) {
                GrowLast();
                return;
            }
            return Play("Lv2_7", "Lv2_7_Close", true), Play("Lv3_7", "Lv3_7_Close", true), Play("Lv7", "Lv7", true);
        default: return;
    }
}

Routine ChristmasAreaManagerCom::GrowLast() {
    Play("Lv3_7", "Lv3_7_Close", false);
    co_await Seconds(0.65f);
    Play("Lv2_7", "Lv2_7_Close", false);
    co_await Seconds(0.6f);
    Play("Lv7", "Lv7", false);
}
