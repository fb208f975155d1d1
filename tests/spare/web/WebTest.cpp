/*
 * Checks the callbacks, the log and the certificate decision of WebManager. The first two use a
 * local server that echoes requests to /fish and refuses others with 403 and an answer full of
 * made-up secrets. Results reach the test as text in said while Answer() steps the engine. The
 * certificate test calls the decision directly, without a connection.
 */
#include "spare/web/WebManager.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "LocalServer.h"
#include "core/DebugMode.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "spare/web/Http.h"

using CFramework::WebManager;

struct WebTest : testing::Test {
    Context context;
    Tracked owner;
    WebManager web;
    std::string said;
    LocalServer server{[](const LocalServer::Request& request) -> LocalServer::Reply {
        if (request.path == "/fish") return {.body = request.method + " " + request.body};
        return {.status = "403 Forbidden", .headers = {"Set-Cookie: id=s3cret1"}, .body = R"({"reason": "old", "access_token" : "s3cret2", "keys": ["s3cret3"]})"};
    }};
    WebTest() {
        setenv("no_proxy", "*", 1);
        Log::SetQuiet(true);
        Log::Clear();
        DataStatic::isDebuggerModel() = true;
    }
    ~WebTest() override { Log::SetQuiet(false); }
    WebManager::Done Say(std::string what) {
        // The text in front makes sure that said isn't empty even after an empty answer, as
        // Answer() waits for exactly that.
        return {owner, [this, what](const std::string& text) { said += what + text; }};
    }
    std::string Answer() {
        while (said.empty()) {
            Engine::Step(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return std::exchange(said, "");
    }
};

TEST_F(WebTest, CallsTheCallbackForSuccessOrForFailure) {
    web.Get(server.Url("/fish"), Say("got "), Say("failed "));
    EXPECT_EQ(Answer(), "got GET ");
    web.Post(server.Url("/fish"), {{"kind", "tuna"}, {"token", "s3cret"}}, Say("got "), Say("failed "));
    // The fields travel as a form, joined with & in the order given.
    EXPECT_EQ(Answer(), "got POST kind=tuna&token=s3cret");
    web.Get(server.Url("/none"), Say("got "), Say("failed "));
    EXPECT_TRUE(Answer().starts_with("failed ")) << said;
}

TEST_F(WebTest, KeepsCredentialsOutOfTheLog) {
    // Puts secrets into the user part of the address, the query and the form. The password
    // contains " & ", so masking that simply stopped at an ampersand would leave s3cret6 visible.
    web.Post(server.Url("/login?user=ada&api_key=s3cret4", "ada:s3cret8@127.0.0.1"), {{"user", "ada"}, {"Password", "s3cret5 & s3cret6"}}, {}, Say("failed"));
    Answer();
    // The escaped quote is part of the value, so the mask has to reach past it to the real end of
    // the string.
    web.SendWebRequest({.url = server.Url("/login"), .body = R"({"refreshToken":"s3cret\"7","user":"ada"})"}, {}, Say("failed"));
    Answer();
    // All the secrets share this beginning, so one search finds any that got through.
    EXPECT_EQ(Log::Find("s3cret"), std::vector<std::string>());
    // Names and harmless values such as user=ada must stay readable: only the secret values become
    // ***.
    for (const char* line : {"[user] = ada", "[Password] = ***", "//***@127.0.0.1", "/login?user=ada&api_key=***", "data:user=ada&Password=***", R"(data:{"refreshToken":***,"user":"ada"})",
                             "header---Set-Cookie:***", R"(text:{"reason": "old", "access_token" : ***, "keys": ***)", "403"})
        EXPECT_FALSE(Log::Find(line).empty()) << line;
}

// A wrong name is refused whatever the recheck says. Chain errors pass if unknown revocation is
// the only status, and otherwise the recheck decides: with another status beside it and a failing
// recheck, the third case is refused.
TEST(WebCertificate, AcceptsUnknownRevocationsAndRecheckedErrors) {
    using Status = WebManager::ChainStatus;
    auto holds = [] { return true; };
    auto fails = [] { return false; };
    struct {
        int errors;
        std::vector<Status> chain;
        bool (*recheck)();
        bool isAccepted;
    } const cases[] = {
        {WebManager::None, {}, fails, true},
        {WebManager::ChainErrors, {Status::RevocationStatusUnknown}, fails, true},
        {WebManager::ChainErrors, {Status::RevocationStatusUnknown, Status::Other}, fails, false},
        {WebManager::ChainErrors, {Status::Other}, holds, true},
        {WebManager::NameMismatch, {}, holds, false},
        {WebManager::NameMismatch | WebManager::ChainErrors, {Status::RevocationStatusUnknown}, holds, false},
    };
    for (const auto& c : cases) EXPECT_EQ(WebManager::RemoteCertificateValidationCallback(c.errors, c.chain, c.recheck), c.isAccepted) << c.errors;
}
