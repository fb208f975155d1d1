#pragma once
// Lets templates name any kind of prop: <Purse kind="TownMoney"/>. Who has such a field includes it before FIELDS_OF; their numbers lie
// too far apart for the usual table of names.
#include "core/Kinds.h"

template <>
inline std::optional<ePropId> ParseEnum<ePropId>(std::string_view name) {
    for (int value = 1; value < 8000; ++value)
        if (!name.empty() && EnumName(ePropId(value)) == name) return ePropId(value);
    return std::nullopt;
}
