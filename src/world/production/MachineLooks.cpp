#include "world/production/MachineLooks.h"

#include <array>

const MachineLook& LookOf(SeafoodType seafood, int appearanceLevel) {
    constexpr Vector3 Board{0, 1.5f, -0.4f}, Pot{0, 2.4f, 0}, Grill{0, 1.6f, 0};
    static constexpr std::array<MachineLook, 3> looks[] = {
        {{{"cut", "prop_knife", "Salmon3Effect", Board}, {"cut", "prop_knife", "Salmon3Effect", Board}, {"juggle", "prop_knife", "Salmon3Effect", Board}}},
        {{{"stir", "prop_ladle", "WaterEffect", Pot}, {"stir", "prop_ladle", "SmokeEffect", Pot}, {"shake", "", "SmokeEffect", Pot}}},
        {{{"fan", "prop_fan", "FireEffect", Grill}, {"torch", "prop_torch", "FireEffect", Grill}, {"fan", "prop_fan", "FireEffect", Grill}}},
        {{{"hammer", "prop_mallet", "", {}}, {"cut", "prop_knife", "Salmon3Effect", Board}, {"press", "", "SmokeEffect", Pot}}},
        {{{"shake", "", "WaterEffect", Pot}, {"stir", "prop_tongs", "SmokeEffect", Pot}, {"juggle", "", "SmokeEffect", Pot}}},
        {{{"stir", "prop_tongs", "SmokeEffect", Pot}, {"torch", "prop_torch", "FireEffect", Grill}, {"press", "", "SmokeEffect", Pot}}},
        {{{"hammer", "prop_mallet", "", {}}, {"press", "", "SmokeEffect", Pot}, {"hammer", "prop_mallet", "SmokeEffect", Pot}}},
        {{{"stir", "prop_ladle", "WaterEffect", Pot}, {"fan", "prop_fan", "FireEffect", Grill}, {"juggle", "prop_tongs", "SmokeEffect", Pot}}},
        {{{"fan", "prop_fan", "FireEffect", Grill}, {"cut", "prop_knife", "Salmon3Effect", Board}, {"torch", "prop_torch", "FireEffect", Grill}}},
        // The village's: mussels, squid, cod.
        {{{"stir", "prop_ladle", "WaterEffect", Pot}, {"stir", "prop_ladle", "SmokeEffect", Pot}, {"juggle", "prop_tongs", "SmokeEffect", Pot}}},
        {{{"shake", "", "WaterEffect", Pot}, {"stir", "prop_tongs", "SmokeEffect", Pot}, {"press", "", "SmokeEffect", Pot}}},
        {{{"cut", "prop_knife", "Salmon3Effect", Board}, {"fan", "prop_fan", "FireEffect", Grill}, {"torch", "prop_torch", "FireEffect", Grill}}},
    };
    return looks[size_t(seafood)][size_t(std::clamp((appearanceLevel - 1) / 2, 0, 2))];
}
