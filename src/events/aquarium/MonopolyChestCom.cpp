#include "events/aquarium/MonopolyChestCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"

FIELDS_OF(MonopolyChestCom, Component, chestMeshRootTransform, particleSystem)

static const std::string Closed = "Model_Chest_Animation_1", Open = "Model_Chest_Animation_2", Opened = "Model_Chest_Animation_3";

void MonopolyChestCom::SetLv(int lv) {
    for (int i = 0; GameObject* look = chestMeshRootTransform->Child(i); ++i) look->SetActive(i == lv);
}

ClipPlayer* MonopolyChestCom::Clips() const { return chestMeshRootTransform->GetInChildren<ClipPlayer>(); }

float MonopolyChestCom::PlayOpenChestAnimation() {
    ClipPlayer* clips = Clips();
    if (!clips) return 0;
    clips->Play(Open, 1, 0.1f);
    clips->Queue(Opened);
    shining_.Stop();
    shining_ = PlayParticle(clips->Length(Open) * 0.6f);
    return clips->Length(Open);
}

void MonopolyChestCom::PlayIdleAnimation(bool isEmptied) {
    shining_.Stop();
    Shine(false);
    if (ClipPlayer* clips = Clips()) clips->Play(isEmptied ? Opened : Closed, 1, 0.1f);
}

Routine MonopolyChestCom::PlayParticle(float wait) {
    co_await Seconds(wait);
    Shine(true);
}

void MonopolyChestCom::Shine(bool isOn) {
    for (auto* sparks : particleSystem->GetAllInChildren<Particles>()) {
        if (isOn) sparks->Play();
        else sparks->Stop();
    }
}
