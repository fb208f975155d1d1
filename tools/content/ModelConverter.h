#pragma once
#include <string>
#include <string_view>

// Converts a binary glTF file from the modelling scripts to the format that LoadModel() reads: left-handed axes, one tree of parts, and
// equal vertices merged. Throws a std::exception if the model can't be converted.
std::string ConvertGlb(std::string_view glb);
