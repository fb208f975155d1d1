#pragma once
// Changes between the worlds of the game. Whatever the old one had open goes first; the new one is set up and gets its bars
// when its scene is there. A world that can't be loaded leads back to the current chapter.
#include "engine/Context.h"
#include "framework/AppStatic.h"
#include "framework/scenes/SceneManager.h"

namespace CFramework {

// The worlds there are, and what else a change touches. Each world joins by one line in its own file; docs/worlds shows it.
struct WorldRules {
    struct World {
        ::GameType type;
        std::string (*SceneName)();
        void (*Initialize)();                  // sets the loaded scene up; may be none
        std::vector<std::string_view> panels;  // its screen, then its top bar; opened afterwards
    };
    struct Joins {
        explicit Joins(World world) { All().push_back(std::move(world)); }
        static std::vector<World>& All();      // of the program, in no particular order
    };
    std::vector<World> worlds = Joins::All();
    void (*RestartOfflineTime)() = nullptr;
    static WorldRules& Get() { return Context::Of<WorldRules>(); }
};

class GameSceneManager : public SceneManager {
public:
    using SceneManager::SceneManager;
    void ChangeToStartScene(Callback<void()> cb);  // the first one, behind the loading panel; `cb` when that has faded
    void ChangeToScene(Callback<void()> cb = {}) { ChangeTo(GameType::Normal, std::move(cb)); }
    void ChangeToTownScene(Callback<void()> cb = {}) { ChangeTo(GameType::Town, std::move(cb)); }
    void ChangeToAquarium(Callback<void()> cb = {}) { ChangeTo(GameType::Aquarium, std::move(cb)); }
    void ChangeToChristmas(Callback<void()> cb = {}) { ChangeTo(GameType::Christmas, std::move(cb)); }
    void ChangeToLegoland(Callback<void()> cb = {}) { ChangeTo(GameType::LegoLand, std::move(cb)); }
    void ChangeToNetFish(Callback<void()> cb = {}) { ChangeTo(GameType::NetFish, std::move(cb)); }
    // `cb` runs once the player may see where he is: when the new world is set up, or whatever came in its place.
    void ChangeTo(GameType world, Callback<void()> cb);
    void ChangeTo(std::string sceneName, Callback<void()> cb);
    // For what may only be done while no world is there. The next change does it once, when the old world is gone and before
    // anybody asks for the new one.
    void RunBetweenWorlds(Callback<void()> step) { between_ = std::move(step); }
    const char* FullName() const override { return "GameSceneManager"; }

private:
    static constexpr float MinSeconds = 2;
    static std::string SceneOf(const WorldRules::World& world);
    static void ChangeScenePrepare();
    void SetUp(const WorldRules::World& world, const Callback<void()>& cb);
    Routine Arrive(Callback<void()> cb);
    void ReturnToChapter(GameType failed, Callback<void()> cb);
    Callback<void()> between_;
};

// What the loading panel does for the first load.
struct ILoadingProgress {
    virtual void SetLoadingProgress(float v) = 0;  // reached a second later
    virtual void Finish() = 0;                     // all is there: it shows that, and makes way

protected:
    ~ILoadingProgress() = default;
};

}  // namespace CFramework
