#pragma once
// Where assets lie: among the shipped resources, in the player's folder, or on the web.
#include "core/Kinds.h"

namespace PathUtils {
std::string GetResourceResourcePath(eAssetType type, std::string_view name);  // "UI/MainPanel"
std::string GetResourceLocalPath(eAssetType type, std::string_view name);
std::string GetResourceLocalPath(std::string_view name);
std::string GetResourceWebPath(eAssetType type, std::string_view name);  // below the web root of the settings
std::string GetResourceWebPath(std::string_view name);
std::string GetFileName(std::string_view path);
void CheckPath(const std::string& path);  // makes the file's folder; std::filesystem::filesystem_error when that fails
}  // namespace PathUtils
