#pragma once
// Changes between the worlds of the game. First it closes the old world's panels; when the new scene is loaded, it sets the scene up and
// opens the world's panels. If a world can't be loaded, it returns to the current chapter, and if that fails, too, it opens FailurePanel.
#include "engine/Context.h"
#include "framework/AppStatic.h"
#include "framework/scenes/SceneManager.h"

namespace CFramework {

// All worlds, and what else happens when the world changes. Each world registers itself in its own file; docs/worlds has an example.
struct WorldRules {
    struct World {
        ::GameType type;
        std::string (*SceneName)();
        void (*Initialize)();                  // sets up the loaded scene; may be null
        std::vector<std::string_view> panels;  // names of main panel and top bar; empty if Initialize() opens them
    };
    struct Registration {
        explicit Registration(World world) { All().push_back(std::move(world)); }
        static std::vector<World>& All();  // all worlds of the program, in no particular order
    };
    std::vector<World> worlds = Registration::All();
    void (*RestartOfflineTime)() = nullptr;
    static WorldRules& Get() { return Context::Of<WorldRules>(); }
};

class GameSceneManager : public SceneManager {
public:
    using SceneManager::SceneManager;
    // Loads the first scene behind the loading panel. `cb` runs when that panel has faded out.
    void ChangeToStartScene(Callback<void()> cb);
    void ChangeToScene(Callback<void()> cb = {}) { ChangeTo(GameType::Normal, std::move(cb)); }
    void ChangeToTownScene(Callback<void()> cb = {}) { ChangeTo(GameType::Town, std::move(cb)); }
    void ChangeToAquarium(Callback<void()> cb = {}) { ChangeTo(GameType::Aquarium, std::move(cb)); }
    void ChangeToChristmas(Callback<void()> cb = {}) { ChangeTo(GameType::Christmas, std::move(cb)); }
    void ChangeToLegoland(Callback<void()> cb = {}) { ChangeTo(GameType::LegoLand, std::move(cb)); }
    void ChangeToNetFish(Callback<void()> cb = {}) { ChangeTo(GameType::NetFish, std::move(cb)); }
    // `cb` runs when the new world is set up. If it can't be loaded, `cb` runs when the current chapter is set up or FailurePanel has opened.
    void ChangeTo(GameType world, Callback<void()> cb);
    void ChangeTo(std::string sceneName, Callback<void()> cb);
    // For a step that needs all worlds to be closed. It runs once, during the next change: after the old world is gone and before the new
    // one is looked up.
    void RunBetweenWorlds(Callback<void()> step) { between_ = std::move(step); }
    const char* FullName() const override { return "GameSceneManager"; }

private:
    static constexpr float MinSeconds = 2;
    static std::string SceneOf(const WorldRules::World& world);
    static void ChangeScenePrepare();
    void SetUp(const WorldRules::World& world, const Callback<void()>& cb);
    Routine CallAfterFade(Callback<void()> cb);
    void ReturnToChapter(GameType failed, Callback<void()> cb);
    Callback<void()> between_;
};

// The functions of the loading panel that GameSceneManager calls during the first load.
struct ILoadingProgress {
    virtual void SetLoadingProgress(float v) = 0;  // the bar takes a second to reach the value
    virtual void Finish() = 0;                     // everything is loaded: fill the bar and close the panel

protected:
    ~ILoadingProgress() = default;
};

}  // namespace CFramework
