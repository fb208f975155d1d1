#include "PlayedWorld.h"

#include "shop/chests/ChestContents.h"

void OpenedChests::OpenChest(ChestType type) { ChestReward::Open(type); }

Measure ReachedOnDay(const char* name, double seconds, int first, int last) {
    int day = int(seconds / 86400) + 1;
    return {name, seconds > 0 ? fmt::format("on day {}", day) : "never", fmt::format("day {} to {}", first, last), seconds > 0 && day >= first && day <= last};
}

static std::vector<const PlayedWorld*>& Known() {
    static std::vector<const PlayedWorld*> worlds;
    return worlds;
}

PlayedWorld::PlayedWorld(std::string name, Play play) : name(std::move(name)), play(play) { Known().push_back(this); }
PlayedWorld::~PlayedWorld() { std::erase(Known(), this); }
std::vector<const PlayedWorld*> PlayedWorld::All() { return Known(); }
