#pragma once
// Reads every template and scene as the game will, before anything is built. Returns false if one has a mistake, such as an unknown class,
// attribute, path or model, and prints it with its file and line to stderr. An attribute that fits two components is only a warning.
#include <filesystem>

bool CheckTemplates(const std::filesystem::path& source);
