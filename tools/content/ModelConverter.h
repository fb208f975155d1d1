#pragma once
#include <string>
#include <string_view>

// Converts a binary glTF file from the modelling scripts to the format that LoadModel() reads: left-handed axes, one tree of parts, and
// equal vertices merged. Throws std::runtime_error, which says what is wrong with the model.
std::string ConvertGlb(std::string_view glb);
