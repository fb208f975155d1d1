#include "spare/words/TimeUtils.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>

#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/time/Clock.h"

using namespace TimeUtils;

TEST(MoreTimes, FormatsDurationsAndCountsMilliseconds) {
    EXPECT_EQ(GetTimeStr24H(90061), "010101");
    EXPECT_EQ(GetTimeStr24H(5405), "013005");
    EXPECT_EQ(GetTimeStrChinese(65), "01分05秒");
    Context fresh;
    Clock::SetUtc(DateTime(2024, 2, 28, 23, 30, 15));
    EXPECT_EQ(GetNowMilliSec(), 1709163015000);
}

namespace {
// Answers a request with the status and headers that `answers` has for its path. If there are none, it closes the connection.
class SmallServer {
public:
    std::map<std::string, std::string> answers;
    std::vector<std::string> asked;
    int port = 0;

    SmallServer() : socket_(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)) {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&place), size) || listen(socket_, 8) || getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size))
            throw std::runtime_error("no port is free");
        port = ntohs(place.sin_port);
    }
    ~SmallServer() { close(socket_); }
    void Serve() {  // answers all requests since the last call
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            char request[4096] = {}, path[100] = {};
            if (read(client, request, sizeof request - 1) <= 0 || std::sscanf(request, "GET /%99s", path) != 1) continue;
            asked.push_back(path);
            if (answers[path].empty()) continue;
            std::string answer = "HTTP/1.1 " + answers[path] + "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
            [[maybe_unused]] auto sent = write(client, answer.data(), answer.size());
        }
    }

private:
    int socket_;
};
}  // namespace

TEST(MoreTimes, UsesTheNextServerOrTheDeviceWhenOneFails) {
    Context fresh;
    Log::SetQuiet(true);
    SmallServer server;
    TemporaryFolder folder;
    auto ask = [&] {
        server.asked.clear();
        Clock::SetUtc(DateTime(2024, 1, 1));
        std::string time;
        GetNetTime({NoOwner, [&](DateTime now) { time += now.ToText(); }});
        while (time.empty()) {
            Engine::Step(0);
            server.Serve();
            usleep(1000);
        }
        return time;
    };
    Clock::SetZone(60);
    EXPECT_EQ(ask(), "2024-01-01 01:00:00") << "without servers in the settings, the device's time is used";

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
