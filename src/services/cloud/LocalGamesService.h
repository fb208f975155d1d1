#pragma once
// A local games service in a folder of this machine, with an account, saved games in several versions, and achievements. Copies of the game
// that use the same folder behave like the devices of one player. Like a real service, it needs the network and takes half a second.
#include "engine/time/Routine.h"
#include "services/cloud/GamesService.h"

class LocalGamesService : public IGamesService {
public:
    static constexpr int AnswerMilliseconds = 500;
    static constexpr size_t VersionsKept = 5;
    // Without a folder every call fails.
    explicit LocalGamesService(std::string folder) : folder_(std::move(folder)) {}

    void SignIn(Callback<void(GamesStatus)> answer) override;
    bool IsAuthenticated() override { return !userId_.empty(); }
    std::string UserId() override { return userId_; }
    std::string UserName() override { return userName_; }
    void Open(const std::string& name, Callback<void(GamesStatus, const SavedGame&)> answer) override;
    void Read(const SavedGame& game, Callback<void(GamesStatus, const std::string&)> answer) override;
    void Commit(const SavedGame& opened, std::string bytes, std::string description, Callback<void(GamesStatus, const SavedGame&)> answer) override;
    void LoadAchievements(Callback<void(const Achievements&)> answer) override;

private:
    struct Job;
    struct Achievement;
    // Both overloads of Serve() call `answer` after AnswerMilliseconds. `work` runs on another thread.
    Routine Serve(std::shared_ptr<Job> job);
    void Serve(std::function<GamesStatus()> work, std::function<void(GamesStatus)> answer, bool needsAccount = true);
    std::string folder_, userId_, userName_;
};
