#pragma once
// Paths of assets: among the shipped resources, in the player's folder, or on the web.
#include "core/Kinds.h"

namespace PathUtils {
std::string GetResourceResourcePath(eAssetType type, std::string_view name);  // such as "UI/MainPanel"
std::string GetResourceLocalPath(eAssetType type, std::string_view name);
std::string GetResourceLocalPath(std::string_view name);
std::string GetResourceWebPath(eAssetType type, std::string_view name);  // begins with the setting assets.webRoot
std::string GetResourceWebPath(std::string_view name);
std::string GetFileName(std::string_view path);
void CheckPath(const std::string& path);  // creates the file's folder; throws std::filesystem::filesystem_error when it can't
}  // namespace PathUtils
