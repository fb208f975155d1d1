#pragma once
// The player's account at a games service: signing in, saved games that follow him to other devices, achievements.
// Every answer comes in a later frame.
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Callback.h"

struct IServiceAchievement;

enum class GamesStatus { Success, Canceled, NotAuthenticated, NetworkError, InternalError };

// One version of a saved game, as it was opened.
struct SavedGame {
    std::string name;
    int version = 0;           // 0: nothing is saved under this name
    int64_t modified = 0;      // ticks, universal time; never the same for two versions
    double playedSeconds = 0;
    std::string description;
};

class IGamesService : public Tracked {
public:
    using Achievements = std::vector<std::shared_ptr<IServiceAchievement>>;

    virtual void SignIn(Callback<void(GamesStatus)> answer) = 0;
    virtual bool IsAuthenticated() = 0;
    virtual std::string UserId() = 0;
    virtual std::string UserName() = 0;
    // The newest version. When two devices went on from the same one, the longer played wins and the other is dropped.
    virtual void Open(const std::string& name, Callback<void(GamesStatus, const SavedGame&)> answer) = 0;
    virtual void Read(const SavedGame& game, Callback<void(GamesStatus, const std::string&)> answer) = 0;
    // A new version, made from the opened one. Fails where another device has gone on from that meanwhile, and nobody has played longer.
    virtual void Commit(const SavedGame& opened, std::string bytes, std::string description, Callback<void(GamesStatus, const SavedGame&)> answer) = 0;
    virtual void LoadAchievements(Callback<void(const Achievements&)> answer) = 0;
};
