#include "services/cloud/LocalGamesService.h"

#include <filesystem>
#include <future>
#include <mutex>

#include "data/tables/DicStatic.h"
#include "engine/data/JsonFields.h"
#include "engine/numbers/Random.h"
#include "engine/platform/Device.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/time/Clock.h"
#include "models/AchievementModel.h"

namespace {
struct AchievementProgress {
    std::string id;
    double percent = 0;
    FIELDS(id, percent)
};
struct Account {
    std::string id, name;
    std::vector<AchievementProgress> achievements;
    FIELDS(id, name, achievements)
};

// The first line of a version's file; the saved bytes follow.
struct Version {
    int number = 0, base = 0;  // `base`: number of the version from which this game was continued
    int64_t modified = 0;
    double playedSeconds = 0;
    std::string description, sum;
    FIELDS(number, base, modified, playedSeconds, description, sum)
};

std::string PathOf(const std::string& folder, const std::string& name, int version) { return fmt::format("{}/{}.{}", folder, name, version); }

std::optional<std::pair<Version, std::string>> ReadVersion(const std::string& path) {
    auto text = FileSteps::ReadWhole(path);
    size_t line = text ? text->find('\n') : std::string::npos;
    Version version;
    std::string error;
    if (line == std::string::npos || !JsonFields::Read(version, std::string_view(*text).substr(0, line), error)) return std::nullopt;
    text->erase(0, line + 1);
    if (Cipher::Md5(*text) != version.sum) return std::nullopt;
    return std::pair(std::move(version), std::move(*text));
}

// Permits only one of this process's jobs at a time to change saved games or achievements. Each job reads the files before it writes them,
// so parallel jobs would lose changes.
std::mutex& OneAtATime() {
    static std::mutex mutex;
    return mutex;
}

// Returns all intact versions of a saved game, the newest first. A file that disappears before it is read isn't reported as damaged,
// because another device has just deleted it.
std::vector<Version> VersionsOf(const std::string& folder, const std::string& name) {
    std::vector<Version> versions;
    for (const std::string& file : Files(folder).List("")) {
        if (!file.starts_with(name + ".")) continue;
        const std::string path = folder + "/" + file;
        auto read = ReadVersion(path);
        if (!read && !std::filesystem::exists(path)) continue;
        if (!read) Log::Error("the saved game {} is damaged", file);
        // Ignore files with other names: they are copies, for example from a backup.
        else if (file == fmt::format("{}.{}", name, read->first.number)) versions.push_back(std::move(read->first));
    }
    std::sort(versions.begin(), versions.end(), [](const Version& a, const Version& b) { return a.number > b.number; });
    return versions;
}

// Returns the newest version of a saved game. If several devices have continued the same version, keeps the game that was played longest,
// and deletes the others. If they were played equally long, keeps the newest.
SavedGame ResolveConflict(const std::string& folder, const std::string& name) {
    SavedGame game{.name = name};
    while (true) {
        std::vector<Version> versions = VersionsOf(folder, name), last;
        for (const Version& v : versions)
            if (std::none_of(versions.begin(), versions.end(), [&](const Version& next) { return next.base == v.number; })) last.push_back(v);
        if (last.empty()) return game;
        auto winner = std::max_element(last.begin(), last.end(), [](const Version& a, const Version& b) {
            return std::pair(a.playedSeconds, a.number) < std::pair(b.playedSeconds, b.number);
        });
        game = {name, winner->number, winner->modified, winner->playedSeconds, winner->description};
        std::erase_if(last, [&](const Version& v) { return v.number == winner->number; });
        if (last.empty()) return game;
        // Delete the versions that lost. Then repeat the loop, because the versions from which they were continued may have to be deleted, too.
        for (const Version& loser : last) std::filesystem::remove(PathOf(folder, name, loser.number));
    }
}

std::string AccountPath(const std::string& folder) { return folder + "/account.json"; }
Account ReadAccount(const std::string& folder) {
    Account account;
    std::string error;
    if (auto text = FileSteps::ReadWhole(AccountPath(folder)); text && !JsonFields::Read(account, *text, error)) Log::Error("account.json of the games service can't be read: {}", error);
    return account;
}
}  // namespace

struct LocalGamesService::Job {
    std::future<GamesStatus> work;
    std::function<void(GamesStatus)> answer;
};

Routine LocalGamesService::Serve(std::shared_ptr<Job> job) {
    co_await Milliseconds(AnswerMilliseconds);
    job->answer(job->work.get());
}

void LocalGamesService::Serve(std::function<GamesStatus()> work, std::function<void(GamesStatus)> answer, bool needsAccount) {
    auto job = std::make_shared<Job>();
    GamesStatus refusal = GamesStatus::Success;
    if (folder_.empty()) refusal = GamesStatus::InternalError;
    else if (!Device::NetworkReachable()) refusal = GamesStatus::NetworkError;
    else if (needsAccount && !IsAuthenticated()) refusal = GamesStatus::NotAuthenticated;
    job->work = std::async(std::launch::async, [refusal, work = std::move(work)] {
        if (refusal != GamesStatus::Success) return refusal;
        try {
            return work();
        } catch (const std::exception& e) {
            Log::Error("the games service failed: {}", e.what());
            return GamesStatus::InternalError;
        }
    });
    job->answer = std::move(answer);
    Serve(std::move(job));
}

void LocalGamesService::SignIn(Callback<void(GamesStatus)> answer) {
    auto account = std::make_shared<Account>();
    std::string newId = Cipher::Md5(fmt::format("{} {}", Clock::UtcNow().ticks, Random::Shared().Range(0, 1 << 30)));
    auto work = [folder = folder_, account, newId] {
        FileSteps::MakeFolder(folder);
        *account = ReadAccount(folder);
        if (!account->id.empty()) return GamesStatus::Success;
        account->id = newId;
        account->name = "Player " + newId.substr(0, 4);
        FileSteps::Replace(AccountPath(folder), JsonFields::Write(*account));
        return GamesStatus::Success;
    };
    Serve(work, [this, account, answer](GamesStatus status) {
        if (status == GamesStatus::Success) {
            userId_ = account->id;
            userName_ = account->name;
        }
        answer(status);
    }, false);
}

void LocalGamesService::Open(const std::string& name, Callback<void(GamesStatus, const SavedGame&)> answer) {
    auto game = std::make_shared<SavedGame>();
    auto work = [folder = folder_, name, game] {
        std::lock_guard guard(OneAtATime());
        *game = ResolveConflict(folder, name);
        return GamesStatus::Success;
    };
    Serve(work, [game, answer](GamesStatus status) { answer(status, *game); });
}

void LocalGamesService::Read(const SavedGame& game, Callback<void(GamesStatus, const std::string&)> answer) {
    auto bytes = std::make_shared<std::string>();
    auto work = [folder = folder_, game, bytes] {
        if (game.version == 0) return GamesStatus::Success;
        auto read = ReadVersion(PathOf(folder, game.name, game.version));
        if (!read) return GamesStatus::InternalError;
        *bytes = std::move(read->second);
        return GamesStatus::Success;
    };
    Serve(work, [bytes, answer](GamesStatus status) { answer(status, *bytes); });
}

void LocalGamesService::Commit(const SavedGame& opened, std::string bytes, std::string description, Callback<void(GamesStatus, const SavedGame&)> answer) {
    auto game = std::make_shared<SavedGame>();
    int64_t now = Clock::UtcNow().ticks;
    auto work = [folder = folder_, opened, bytes = std::move(bytes), description = std::move(description), now, game] {
        std::lock_guard guard(OneAtATime());
        std::vector<Version> versions = VersionsOf(folder, opened.name);
        // If another device has saved after this device opened the game, and both games were played equally long, return an error: this
        // device then checks the cloud before it saves again. If the played times differ, save anyway, because ResolveConflict() later keeps the
        // game that was played longer.
        if (!versions.empty() && versions[0].number > opened.version && versions[0].playedSeconds == opened.playedSeconds) return GamesStatus::InternalError;
        // Counts `opened`, too, because its file may have been deleted.
        int newest = std::max(opened.version, versions.empty() ? 0 : versions[0].number);
        int64_t latest = versions.empty() ? 0 : versions[0].modified;
        Version version{newest + 1, opened.version, std::max(now, latest + 1), opened.playedSeconds, description, Cipher::Md5(bytes)};
        FileSteps::Replace(PathOf(folder, opened.name, version.number), JsonFields::Write(version) + "\n" + bytes);
        for (size_t i = VersionsKept - 1; i < versions.size(); ++i) std::filesystem::remove(PathOf(folder, opened.name, versions[i].number));
        *game = {opened.name, version.number, version.modified, version.playedSeconds, description};
        return GamesStatus::Success;
    };
    Serve(work, [game, answer](GamesStatus status) { answer(status, *game); });
}

// ---------------------------------------------------------------- achievements
struct LocalGamesService::Achievement : IServiceAchievement {
    Ref<LocalGamesService> service;
    std::string id;
    double percent = 0;
    std::string Id() override { return id; }
    double PercentCompleted() override { return percent; }
    bool Completed() override { return percent >= 100; }
    void ReportProgress(double value, std::function<void(bool)> callback) override {
        if (!service) return callback(false);
        percent = std::max(percent, value);
        auto work = [folder = service->folder_, id = id, value] {
            std::lock_guard guard(OneAtATime());
            Account account = ReadAccount(folder);
            auto known = std::find_if(account.achievements.begin(), account.achievements.end(), [&](const AchievementProgress& a) { return a.id == id; });
            if (known == account.achievements.end()) known = account.achievements.insert(known, {id, 0});
            known->percent = std::max(known->percent, value);
            FileSteps::Replace(AccountPath(folder), JsonFields::Write(account));
            return GamesStatus::Success;
        };
        service->Serve(work, [callback](GamesStatus status) { callback(status == GamesStatus::Success); });
    }
};

void LocalGamesService::LoadAchievements(Callback<void(const Achievements&)> answer) {
    auto account = std::make_shared<Account>();
    auto read = [folder = folder_, account] {
        *account = ReadAccount(folder);
        return GamesStatus::Success;
    };
    Serve(read, [this, account, answer](GamesStatus status) {
        Achievements all;
        if (status != GamesStatus::Success) return answer(all);
        for (const AchievementData& row : DicStatic::m_AchievementData()) {
            auto achievement = std::make_shared<Achievement>();
            achievement->service = this;
            achievement->id = row.GPId;
            for (const AchievementProgress& known : account->achievements)
                if (known.id == row.GPId) achievement->percent = known.percent;
            all.push_back(std::move(achievement));
        }
        answer(all);
    });
}
