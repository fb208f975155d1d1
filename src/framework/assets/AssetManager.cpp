#include "framework/assets/AssetManager.h"

#include "core/PathUtils.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/data/EnumNames.h"
#include "engine/ui/UiResources.h"

namespace CFramework {

void AssetManager::LoadFromSD(eAssetType type, const std::string& name, TextDone callback, Progress progressCb) {
    TextDone done{this, [callback](const std::string& bytes) {
                      if (!callback) return;
                      Log::Info("Loaded!");
                      callback(bytes);
                  }};
    TextDone failed{this, [](const std::string& error) { Log::Error("LoadError!{}", error); }};
    loadMgr->LoadFromLocal(PathUtils::GetResourceLocalPath(type, name), type, std::move(progressCb), done, failed);
}

void AssetManager::LoadAssetBundleFromSD(const std::string& name, TextDone callback, Progress progressCb) {
    LoadFromSD(eAssetType::AssetBundle, name.ends_with(".ab") ? name : name + ".ab", std::move(callback), std::move(progressCb));
}

const Template* AssetManager::LoadFromResource(eAssetType type, const std::string& name) { return Templates::Find(EnumName(type), name); }

std::optional<std::string> AssetManager::LoadText(eAssetType type, const std::string& name) {
    return IsExsit(type, name) ? Assets::Read(EnumName(type), name) : std::nullopt;
}

bool AssetManager::IsExsit(eAssetType type, const std::string& name) {
    if (type == eAssetType::Texture && UiResources::Get().HasSprite(name)) return true;
    return Assets::Exists(EnumName(type), name);
}

}  // namespace CFramework
