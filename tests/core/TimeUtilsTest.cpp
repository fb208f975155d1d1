#include "core/TimeUtils.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>

#include "../engine/storage/TemporaryFolder.h"
#include "core/DateUtils.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

using namespace TimeUtils;

TEST(TimeUtils, TimersShowDurations) {
    Context fresh;
    Text::SetTranslator([](const std::string&) { return std::string("{0}d"); });
    struct { double seconds; const char *exact, *days, *hours; } cases[] = {
        {0, "00:00", "00:00", "00:00"}, {59, "00:59", "00:59", "00:59"}, {119.6, "02:00", "02:00", "02:00"}, {76679.7, "21:18:00", "21:18:00", "21:18:00"},
        {3600, "01:00:00", "01:00:00", "01:00:00"}, {86399, "23:59:59", "23:59:59", "23:59:59"},
        {86400, "01:00:00:00", "1d", "24:00:00"}, {90061, "01:01:01:01", "1d", "25:01:01"}, {97509, "01:03:05:09", "1d", "27:05:09"}};
    for (const auto& c : cases) {
        EXPECT_EQ(GetTimeStrExact(c.seconds), c.exact);
        EXPECT_EQ(GetTimeStrForBlackFriday(c.seconds), c.days);
        EXPECT_EQ(GetTimeStrJustHour(c.seconds), c.hours);
    }
    EXPECT_EQ(GetTimeStrExact(65, true), "01:00:05");
    EXPECT_EQ(GetTimeStr24H(90061), "010101");
    EXPECT_EQ(GetTimeStr24H(5405), "013005");
    EXPECT_EQ(GetTimeStrChinese(65), "01分05秒");
    EXPECT_EQ(DateUtils::GetTimeDurationStr(90061.5f, "{0}d {1}h {2}m {3}s"), "1d 1h 1m 1.5s");
}

TEST(TimeUtils, MinutesInWords) {
    Context fresh;
    Text::SetTranslator([](const std::string& key) { return "{0} " + key.substr(std::string("Common_Single").size()); });
    for (auto [minutes, words] : {std::pair{0, "1 Minute"}, {59, "59 Minute"}, {60, "1 Hour"}, {125, "2 Hour 5 Minute"}, {1439, "23 Hour 59 Minute"}, {60480, "42 Day"}, {8699, "6 Day"}})
        EXPECT_EQ(GetDateTimeStr(minutes), words);
}

TEST(TimeUtils, DatesFollowTheHandedInClock) {
    Context fresh;
    Clock::SetZone(120);
    Clock::SetUtc(DateTime(2024, 2, 28, 23, 30, 15));
    EXPECT_EQ(GetDateTimeStr(), "2024-02-29 01:30:15");
    EXPECT_EQ(GetNowSec(), 1709163015);
    EXPECT_EQ(GetNowMilliSec(), 1709163015000);
    EXPECT_EQ(GetDateTime(GetDateTimeStr()), GetDateTime());
    EXPECT_EQ(GetDateTime("yesterday"), DateTime());
    EXPECT_EQ(DateUtils::GetUtcTick(GetDateTime()), DateUtils::NowUtcTick());
    EXPECT_EQ(DateUtils::SecondTicksToUnixDateTime(1709163015), Clock::UtcNow());
    EXPECT_EQ(GetTimeSub(DateTime(2024, 1, 1), DateTime(2024, 1, 2)), 86400);
}

TEST(TimeUtils, TheNextMonday) {
    struct { int day; int monday; } cases[] = {{5, 5}, {6, 12}, {10, 12}, {11, 12}, {12, 12}};  // 5 August 2024 is a Monday
    for (const auto& c : cases) EXPECT_EQ(GetNextMonday(DateTime(2024, 8, c.day, 15)), DateTime(2024, 8, c.monday)) << c.day;
}

namespace {
// Answers each request with the lines kept for its path; those without any get no answer.
class SmallServer {
public:
    std::map<std::string, std::string> answers;
    std::vector<std::string> asked;
    int port = 0;

    SmallServer() : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&place), size) || listen(socket_, 8) || getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size))
            throw std::runtime_error("no port is free");
        port = ntohs(place.sin_port);
        thread_ = std::thread([this] { Serve(); });
    }
    ~SmallServer() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

private:
    void Serve() {
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            char request[4096] = {}, path[100] = {};
            if (read(client, request, sizeof request - 1) <= 0 || std::sscanf(request, "GET /%99s", path) != 1) continue;
            asked.push_back(path);
            if (answers[path].empty()) continue;
            std::string answer = "HTTP/1.1 " + answers[path] + "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
            [[maybe_unused]] auto sent = write(client, answer.data(), answer.size());
        }
    }
    int socket_;
    std::thread thread_;
};
}  // namespace

TEST(TimeUtils, NetTimeFallsBackToTheNextServerAndThenToTheDevice) {
    Context fresh;
    Log::SetQuiet(true);
    SmallServer server;
    TemporaryFolder folder;
    auto ask = [&] {
        server.asked.clear();
        Clock::SetUtc(DateTime(2024, 1, 1));
        std::string time;
        GetNetTime({Process, [&](DateTime now) { time += now.ToText(); }});
        while (time.empty()) {
            Engine::Step(0);
            usleep(10000);
        }
        return time;
    };
    Clock::SetZone(60);
    EXPECT_EQ(ask(), "2024-01-01 01:00:00") << "no servers in the settings";

    std::filesystem::create_directories(folder.path + "/Settings");
    std::ofstream(folder.path + "/Settings/build") << fmt::format("clock.server1=http://127.0.0.1:{0}/one\nclock.server2=http://127.0.0.1:{0}/two\n", server.port);
    Context again;
    Assets::SetFolders("", folder.path);
    Clock::SetZone(60);
    struct { const char *one, *two, *time; size_t asked; } cases[] = {
        {"", "", "2024-01-01 01:00:00", 2},
        {"200 OK", "200 OK\r\nDate: Sun, 06 Nov 1994 08:49:37 GMT", "1994-11-06 09:49:37", 2},
        {"200 OK\r\nDate: Sun, 99 Abc 1994 08:49:37 GMT", "200 OK\r\nDate: Sun, 06 Nov 1994 08:49:37 GMT", "1994-11-06 09:49:37", 2},
        {"500 Sorry\r\nDate: Sat, 31 Dec 2022 23:30:00 GMT", "", "2023-01-01 00:30:00", 1}};
    for (const auto& c : cases) {
        server.answers = {{"one", c.one}, {"two", c.two}};
        EXPECT_EQ(ask(), c.time);
        EXPECT_EQ(server.asked.size(), c.asked);
    }
    Log::SetQuiet(false);
}
