#pragma once
// Reads every template and scene as the game will, before anything is built. False when one names a class, an attribute or a
// path that isn't there; what is wrong stands on stderr with its file and line. An attribute that two components have is told
// of and let pass.
#include <filesystem>

bool CheckTemplates(const std::filesystem::path& source);
