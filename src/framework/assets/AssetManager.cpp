#include "framework/assets/AssetManager.h"

#include "core/PathUtils.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/audio/OggFile.h"
#include "engine/data/EnumNames.h"
#include "engine/render/Picture.h"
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

void AssetManager::LoadTextureFromSD(const std::string& name, TextureDone callback, Progress progressCb) {
    TextDone done{this, [name, callback](const std::string& bytes) {
                      if (auto picture = ReadPng(bytes)) callback(std::move(picture));
                      else Log::Error("LoadError!{} isn't a usable PNG picture", name);
                  }};
    LoadFromSD(eAssetType::Texture, name, done, std::move(progressCb));
}

void AssetManager::LoadAudioFromSD(const std::string& name, AudioDone callback, Progress progressCb) {
    TextDone done{this, [name, callback](const std::string& bytes) {
                      auto length = LengthOfOgg({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
                      if (length) callback({PathUtils::GetResourceLocalPath(eAssetType::Audio, name), *length});
                      else Log::Error("LoadError!{} isn't a usable Ogg Vorbis sound", name);
                  }};
    LoadFromSD(eAssetType::Audio, name, done, std::move(progressCb));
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
