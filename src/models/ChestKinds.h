#pragma once
// The chest that a prop opens; empty if the prop isn't a chest.
#include <optional>

#include "core/Kinds.h"

inline std::optional<ChestType> ChestOf(int prop) {
    using P = ePropId;
    static constexpr P chests[] = {P::FreeChest,          P::RareChest,             P::EpicChest,          P::LengendChest,           P::TownBuildingDebrisChest,
                                   P::TownManagerChest,   P::AquariumFreeBarrel,    P::AquariumAdvancedBarrel, P::ChristmasFreeChest, P::ChristmasAdvancedChest,
                                   P::LegoLandFreeCardPack, P::LegoLandAdvancedCardPack, P::NetFishFreeChest, P::NetFishAdvancedChest};
    static_assert(EnumName(ChestType(std::size(chests) + 1)).empty(), "each ChestType needs its prop here, in the same order");
    for (int i = 0; i < int(std::size(chests)); ++i)
        if (int(chests[i]) == prop) return ChestType(i + 1);
    return std::nullopt;
}
