#pragma once
// Reads every template and scene as the game will, before anything is built. Returns false if one names a class, an attribute or a path
// that doesn't exist, and prints the mistake with its file and line to stderr. An attribute that fits two components is only a warning.
#include <filesystem>

bool CheckTemplates(const std::filesystem::path& source);
