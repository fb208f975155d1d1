#include "PlayedWorld.h"

static std::vector<const PlayedWorld*>& Known() {
    static std::vector<const PlayedWorld*> worlds;
    return worlds;
}

PlayedWorld::PlayedWorld(std::string name, Play play) : name(std::move(name)), play(play) { Known().push_back(this); }
PlayedWorld::~PlayedWorld() { std::erase(Known(), this); }
std::vector<const PlayedWorld*> PlayedWorld::All() { return Known(); }
