#pragma once
// Reads assets by type and name: templates and texts that ship with the game, and any files in the player's folder. Pictures and sounds
// that ship with the game are used by their names instead, which also works without a display or a sound card.
#include <optional>

#include "engine/audio/Mixer.h"
#include "framework/assets/ILoadManager.h"

class Picture;
class Template;

namespace CFramework {

using TextureDone = Callback<void(std::shared_ptr<Picture>)>;
using AudioDone = Callback<void(const Mixer::Clip&)>;

class IAssetManager : public IMgr {
public:
    virtual void LoadFromSD(eAssetType type, const std::string& name, TextDone callback, Progress progressCb) = 0;
    virtual void LoadTextureFromSD(const std::string& name, TextureDone callback, Progress progressCb) = 0;
    virtual void LoadAssetBundleFromSD(const std::string& name, TextDone callback, Progress progressCb) = 0;
    // Unlike LoadFromSD(), also notifies the caller of a failure.
    virtual void LoadBundle(const std::string& path, TextDone callback, TextDone errorCb) = 0;
    virtual void LoadAudioFromSD(const std::string& name, AudioDone callback, Progress progressCb) = 0;
    virtual void LoadTxtFromSD(const std::string& name, TextDone callback, Progress progressCb) = 0;
    virtual const Template* LoadFromResource(eAssetType type, const std::string& name) = 0;  // a template; null if it is missing
    virtual std::optional<std::string> LoadText(eAssetType type, const std::string& name) = 0;
    virtual bool IsExsit(eAssetType type, const std::string& name) = 0;
};

class AssetManager : public IAssetManager {
public:
    explicit AssetManager(ILoadManager* _loadMgr) : loadMgr(_loadMgr) {}
    void LoadFromSD(eAssetType type, const std::string& name, TextDone callback, Progress progressCb) override;
    void LoadTextureFromSD(const std::string& name, TextureDone callback, Progress progressCb) override;
    void LoadAssetBundleFromSD(const std::string& name, TextDone callback, Progress progressCb) override;
    void LoadBundle(const std::string& path, TextDone callback, TextDone errorCb) override {
        loadMgr->LoadFromLocal(path, eAssetType::AssetBundle, {}, std::move(callback), std::move(errorCb));
    }
    void LoadAudioFromSD(const std::string& name, AudioDone callback, Progress progressCb) override;
    void LoadTxtFromSD(const std::string& name, TextDone callback, Progress progressCb) override { LoadFromSD(eAssetType::Text, name, callback, progressCb); }
    const Template* LoadFromResource(eAssetType type, const std::string& name) override;
    std::optional<std::string> LoadText(eAssetType type, const std::string& name) override;
    bool IsExsit(eAssetType type, const std::string& name) override;
    void Init() override {}
    bool IsInited() override { return loadMgr && loadMgr->IsInited(); }
    bool CanSkip() override { return false; }
    void Dispose() override { loadMgr.Clear(); }
    const char* FullName() const override { return "CFramework.AssetManager"; }

private:
    Ref<ILoadManager> loadMgr;
};

}  // namespace CFramework
