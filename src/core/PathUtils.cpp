#include "core/PathUtils.h"

#include <filesystem>

#include "engine/assets/Settings.h"
#include "engine/data/EnumNames.h"
#include "engine/platform/Device.h"
#include "engine/text/Trim.h"

std::string PathUtils::GetResourceResourcePath(eAssetType type, std::string_view name) { return fmt::format("{}/{}", EnumName(type), name); }

std::string PathUtils::GetResourceLocalPath(eAssetType type, std::string_view name) { return GetResourceLocalPath(GetResourceResourcePath(type, name)); }
std::string PathUtils::GetResourceLocalPath(std::string_view name) { return std::string(Trim(fmt::format("{}/{}", Device::PlayerFolder(), name))); }

std::string PathUtils::GetResourceWebPath(eAssetType type, std::string_view name) { return GetResourceWebPath(GetResourceResourcePath(type, name)); }
std::string PathUtils::GetResourceWebPath(std::string_view name) { return std::string(Trim(fmt::format("{}/{}", Settings::Text("assets.webRoot"), name))); }

std::string PathUtils::GetFileName(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

void PathUtils::CheckPath(const std::string& path) {
    auto folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder);
}
