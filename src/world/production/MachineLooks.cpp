#include "world/production/MachineLooks.h"

namespace {
constexpr Vector3 Board{0.6f, 1.1f, -0.95f}, Pot{0, 2.4f, 0};
// Positions of fire: on a grill's coals and on a fish's back.
constexpr Vector3 Coals{0, 2.3f, 0}, Back{0, 2.35f, 0.3f};
// Tops of chimneys, for steam and fire.
constexpr Vector3 Chimneys{-0.05f, 3.5f, 0.1f}, ShrimpChimneys{0.46f, 3.6f, 0.2f}, OctopusChimney{0, 3.8f, 0.85f}, OvenChimney{1.25f, 3.4f, 1.25f};
// One of the two chimneys beside a round machine. The machine's bubble usually hides the other one.
constexpr Vector3 SideChimney(float height) { return {-1.68f, height, 1.05f}; }
// Steam without a chimney: at the rim of the lobster's kettle, which has no chimneys at level 1, and behind the village's pearl and squid.
constexpr Vector3 Kettle{-1, 1.7f, 1.1f}, Behind{1, 1.7f, 1.2f};
constexpr const char *Knife = "prop_knife", *Ladle = "prop_ladle", *Tongs = "prop_tongs", *Mallet = "prop_mallet", *Fan = "prop_fan", *Torch = "prop_torch",
                     *List = "prop_clipboard";

constexpr WorkStep Does(const char* clip, const char* tool = "", float at = 0) { return {WorkStep::Worker, clip, at, tool}; }
constexpr WorkStep Runs(const char* clip, float at = 0) { return {WorkStep::Machine, clip, at}; }
constexpr WorkStep ShowsFood(const char* food, float at = 0) { return {WorkStep::Food, food, at}; }
constexpr WorkStep Chips(float at = 0) { return {WorkStep::Effect, "Salmon3Effect", at, "", Board}; }
constexpr WorkStep Steam(Vector3 place, float at = 0) { return {WorkStep::Effect, "SmokeEffect", at, "", place}; }
constexpr WorkStep Water(float at = 0) { return {WorkStep::Effect, "WaterEffect", at, "", Pot}; }
constexpr WorkStep Fire(Vector3 place, float at = 0) { return {WorkStep::Effect, "FireEffect", at, "", place}; }
constexpr WorkStep Ends(float at) { return {WorkStep::Effect, "", at}; }
constexpr WorkStep Takes(const char* tool, float at) { return {WorkStep::RightHand, tool, at}; }
constexpr WorkStep PutsAway(float at) { return Takes("", at); }

// For each seafood, the steps for levels 1 and 2, for 3 and 4, and from 5 on. While a machine works alone, its worker thinks or reads.
const std::vector<WorkStep> looks[][3] = {
    {   // salmon, levels 1–2: cut; 3–4: cut and seasoned; 5–6: a three-part show
        {Does("cut", Knife), Chips(), ShowsFood("half", 0.3f), ShowsFood("cut", 0.62f), Ends(0.8f), Does("press", "", 0.8f)},
        {Does("cut", Knife), Chips(), ShowsFood("half", 0.22f), ShowsFood("cut", 0.45f), Ends(0.6f), Does("shake", Ladle, 0.6f), Does("press", "", 0.75f)},
        {Runs("feed"), Does("press"), Runs("work", 0.25f), Does("juggle", Knife, 0.25f), Chips(0.25f), ShowsFood("half", 0.4f), ShowsFood("cut", 0.6f), Runs("serve", 0.75f), Ends(0.75f), Does("show", "", 0.75f)},
    },
    {   // scallop, levels 1–2: rinsed; 3–4: broken out of ice; 5–6: steamed automatically
        {Does("stir", Ladle), Water(0.1f), ShowsFood("cut", 0.6f), Ends(0.9f)},
        {ShowsFood("ice"), Does("hammer", Mallet), Runs("crack", 0.4f), Runs("work", 0.5f), Does("stir", "", 0.5f), Takes(Tongs, 0.57f), Steam(SideChimney(1.5f), 0.57f)},
        {Steam(SideChimney(1.8f)), Does("read", List), ShowsFood("cut", 0.6f)},
    },
    {   // sea bass, levels 1–2: grilled automatically; 3–4: with a torch; 5–6: automatically
        {Fire(Back), Does("think"), ShowsFood("cut", 0.6f)},
        {Does("torch", Torch), Runs("flare", 0.3f), Runs("work", 0.5f), ShowsFood("cut", 0.6f)},
        {Fire(Chimneys), Does("read", List), ShowsFood("cut", 0.5f)},
    },
    {   // tuna, levels 1–2: pounded; 3–4: steamed automatically; 5–6: cut and smoked
        {Does("hammer", Mallet), ShowsFood("cut", 0.5f)},
        {Does("think"), Steam(Chimneys, 0.2f), ShowsFood("cut", 0.5f)},
        {Does("cut", Knife), Steam(Chimneys), ShowsFood("half", 0.2f), ShowsFood("cut", 0.4f), Does("press", "", 0.7f)},
    },
    {   // shrimp, levels 1–2: shaken in water; 3–4: boiled; 5–6: juggled, then stirred
        {Does("shake"), Water(), ShowsFood("cut", 0.6f)},
        {Does("stir", Tongs), Steam(ShrimpChimneys), ShowsFood("cut", 0.6f)},
        {Does("juggle"), ShowsFood("cut", 0.3f), Steam(ShrimpChimneys, 0.3f), Does("stir", Ladle, 0.6f)},
    },
    {   // lobster, levels 1–2: boiled; 3–4: browned; 5–6: cooked in a glowing oven
        {Does("stir", Tongs), Steam(Kettle), ShowsFood("cut", 0.7f)},
        {Does("torch", Torch), Fire(Board), ShowsFood("cut", 0.6f)},
        {Runs("take"), Does("read", List), Runs("work", 0.15f), Steam(SideChimney(1.8f), 0.69f), Runs("give", 0.85f), ShowsFood("cut", 0.85f), Ends(0.94f)},
    },
    {   // king crab, levels 1–2: cracked; 3–4: pressed; 5–6: cracked and steamed
        {Does("hammer", Mallet), ShowsFood("cut", 0.5f)},
        {Does("press"), Steam(SideChimney(2.3f)), ShowsFood("cut", 0.5f)},
        {Does("hammer", Mallet), ShowsFood("cut", 0.4f), Steam(SideChimney(2.6f), 0.4f), Does("press", "", 0.7f)},
    },
    {   // octopus, levels 1–2: stirred, then taken out; 3–4: grilled; 5–6: juggled
        {Does("stir", Ladle), Water(), PutsAway(0.5f), Takes(Tongs, 0.57f), ShowsFood("cut", 0.57f)},
        {Does("fan", Fan), Fire(OctopusChimney), ShowsFood("cut", 0.6f)},
        {Does("juggle", Tongs), Steam(OctopusChimney), ShowsFood("cut", 0.5f)},
    },
    {   // eel, levels 1–2: grilled; 3–4: cut, then grilled; 5–6: with a torch
        {Does("fan", Fan), Fire(Coals), ShowsFood("cut", 0.6f)},
        {Does("cut", Knife), Chips(), ShowsFood("cut", 0.4f), Fire(Coals, 0.5f), Does("fan", Fan, 0.5f)},
        {Does("torch", Torch), Fire(Coals), ShowsFood("cut", 0.5f), Does("show", "", 0.8f)},
    },
    // the Christmas village's mussels, squid and cod
    {
        {Does("stir", Ladle), Water(), ShowsFood("cut", 0.6f)},
        {Does("stir", Ladle), Steam(SideChimney(1.5f)), ShowsFood("cut", 0.5f), Does("press", "", 0.7f)},
        {Does("juggle", Tongs), Steam(Behind), ShowsFood("cut", 0.5f)},
    },
    {
        {Does("shake"), Water(), ShowsFood("cut", 0.6f)},
        {Does("stir", Tongs), Steam(OvenChimney), ShowsFood("cut", 0.5f)},
        {Does("press"), Steam(Behind, 0.3f), ShowsFood("cut", 0.4f), Does("show", "", 0.75f)},
    },
    {
        {Does("cut", Knife), Chips(), ShowsFood("half", 0.3f), ShowsFood("cut", 0.62f)},
        {Does("fan", Fan), Fire(Board), ShowsFood("cut", 0.6f)},
        {Does("torch", Torch), Fire(Board), ShowsFood("cut", 0.5f)},
    },
};

// The salmon machine's steps at levels 1 and 2 with a manager, who holds the fish with tongs.
const std::vector<WorkStep> masterCut = {
    Does("cut", Knife), Chips(), ShowsFood("half", 0.2f), {WorkStep::LeftHand, Tongs, 0.3f}, ShowsFood("cut", 0.94f), {WorkStep::Crate, "", 0.98f},
};
}  // namespace

Vector3 OverTheGrill() { return Chimneys; }
const std::vector<WorkStep>& WorkOf(SeafoodType seafood, int appearanceLevel, bool isManager) {
    if (isManager && seafood == SeafoodType::Salmon && appearanceLevel <= 2) return masterCut;
    return looks[size_t(seafood)][size_t(std::clamp((appearanceLevel - 1) / 2, 0, 2))];
}
