#include "events/park/LegoBoardMachines.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "models/Sounds.h"

FIELDS_OF(LegoRandomCard, Component, randomCardAnimation)
FIELDS_OF(LegoGachaMachineCom, Component, gachaMachineAnimation)

// Plays the model's second clip, then returns to the first one.
static float PlayOnce(ClipPlayer& clips, const std::string& name, const std::string& sound) {
    PlaySound("Events/LegoLand/" + sound);
    clips.Play(name + "2");
    clips.Queue(name + "1");
    return clips.Length(name + "2");
}
float LegoRandomCard::PlayDrawCardAnimation() { return PlayOnce(*randomCardAnimation, "Model_RandomCard_Animation_", "DrawCard"); }
float LegoGachaMachineCom::PlayGachaMachineAnimation() { return PlayOnce(*gachaMachineAnimation, "Mesh_GachaMachine_Animation_", "GachaMachine"); }
