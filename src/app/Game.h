#pragma once
// One run of the game, from its start to its end, on whatever clock, store and screen it is given.
#include <memory>
#include <string>

#include "engine/Context.h"
#include "engine/Math.h"

class KeyValueStore;

struct GameSettings {
    std::string content;               // the folder that the content build wrote
    std::string player;                // saves and downloads
    std::shared_ptr<KeyValueStore> store;  // opened in the player's folder when there is none
    Vector2 screen{720, 1280};
    std::string language = "en", region = "US";
    uint64_t seed = 1;
    int64_t unixTime = 1767261600;     // 2026-01-01 10:00
    int zone = 0;                      // minutes east of UTC
    bool sound = false;
    bool hasTutorials = true;          // and greetings; without them the player knows the harbour already
};

class Game {
public:
    explicit Game(const GameSettings& settings);
    ~Game();
    // As a player ends it: the game hears of it and everything is on the disk afterwards.
    void Quit();
    bool HasArrived() const;  // the first place is there and can be played
    // Nobody has touched it for a while, and nothing is shown that the player waits for.
    bool IsCalm(double secondsUntouched) const;
    // By name, for tools, with the panel's sample if it has one; false when there is no such panel.
    bool OpenPanel(const std::string& name);

private:
    Context context_;
};
