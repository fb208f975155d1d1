#pragma once
#include <string>
#include <string_view>

// Turns a binary glTF file, as the modelling scripts write it, into the baked form that LoadModel reads: left-handed
// axes, one tree of parts, equal corners joined. Throws std::runtime_error that says what is wrong with the model.
std::string ConvertGlb(std::string_view glb);
