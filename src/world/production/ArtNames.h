#pragma once
// The name of a seafood in the names of models, for example "boston_lobster".
#include <cctype>
#include <string>

#include "core/Kinds.h"

inline std::string ArtName(SeafoodType seafood) {
    std::string name;
    for (char c : EnumName(seafood)) {
        if (std::isupper(c) && !name.empty()) name += '_';
        name += char(std::tolower(c));
    }
    return name;
}
