#include "spare/web/Http.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <chrono>
#include <thread>

#include "../../engine/storage/TemporaryFolder.h"
#include "LocalServer.h"

namespace {
using Reply = LocalServer::Reply;
using Request = LocalServer::Request;

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        setenv("no_proxy", "*", 1);
        Log::SetQuiet(true);
    }
    ~HttpTest() override { Log::SetQuiet(false); }

    // Calls Pump() as the frame loop does.
    static void Wait(Http& http, const std::function<bool()>& until) {
        while (!until()) {
            http.Pump();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    static HttpAnswer Ask(Http& http, HttpRequest request) {
        std::optional<HttpAnswer> answer;
        http.Send(std::move(request), [&](const HttpAnswer& a) { answer = a; });
        Wait(http, [&] { return answer.has_value(); });
        return answer.value_or(HttpAnswer{.error = "none"});
    }
    Http http;
};
}  // namespace

TEST_F(HttpTest, SendsMethodHeadersAndBody) {
    LocalServer server([](const Request&) { return Reply{.headers = {"X-Kind: fish"}, .body = "salmon"}; });
    struct Case {
        HttpRequest request;
        const char *method, *type, *body;
    };
    const Case cases[] = {
        {{}, "GET", "", ""},
        {{.isForm = true}, "POST", "application/x-www-form-urlencoded", ""},
        {{.form = {{"b", "1 & 2=3"}, {"a", "Lachs ä"}, {"b", ""}}}, "POST", "application/x-www-form-urlencoded", "b=1%20%26%202%3D3&a=Lachs%20%C3%A4&b="},
        {{.body = "{\"a\":1}"}, "POST", "application/json", "{\"a\":1}"},
        {{.method = "PUT", .body = "x", .contentType = "text/plain"}, "PUT", "text/plain", "x"},
        {{.method = "DELETE"}, "DELETE", "", ""},
        {{.method = "HEAD"}, "HEAD", "", ""},
        {{.method = "POST"}, "POST", "application/json", ""},
    };
    for (const Case& c : cases) {
        HttpRequest request = c.request;
        request.url = server.Url("/path?x=1");
        request.headers = {{"Authorization", "secret"}, {"X-Empty", ""}};
        HttpAnswer answer = Ask(http, request);
        EXPECT_TRUE(answer.Ok()) << answer.error;
        EXPECT_EQ(answer.status, 200);
        EXPECT_EQ(answer.body, c.request.method == "HEAD" ? "" : "salmon");
        EXPECT_EQ(answer.Header("x-KIND"), "fish");
        Request heard = server.Requests().back();
        EXPECT_EQ(heard.method, c.method);
        EXPECT_EQ(heard.path, "/path?x=1");
        EXPECT_EQ(heard.Header("content-type"), c.type);
        EXPECT_EQ(heard.body, c.body);
        EXPECT_EQ(heard.Header("authorization"), "secret");
        EXPECT_TRUE(heard.headers.contains("x-empty"));
    }
}

TEST_F(HttpTest, ReportsEachFailureWithAReason) {
    LocalServer server([](const Request& request) -> Reply {
        if (request.path == "/404") return {.status = "404 Not Found", .body = "no such fish"};
        if (request.path == "/cut") return {.body = "0123456789", .stopAfter = 4};
        if (request.path == "/loop") return {.status = "302 Found", .headers = {"Location: /loop"}};
        if (request.path == "/file") return {.status = "302 Found", .headers = {"Location: file:///etc/hostname"}};
        if (request.path == "/other") return {.status = "302 Found", .headers = {"Location: https://127.0.0.1/x"}};
        if (request.path == "/long") return {.body = std::string(5000, 'x')};
        if (request.path == "/longer") return {.body = std::string(5000, 'x'), .namesLength = false};
        return {.isSilent = true};
    });
    auto gone = std::make_unique<LocalServer>([](const Request&) { return Reply{}; });
    std::string nobody = gone->Url();
    gone.reset();
    struct Case {
        HttpRequest request;
        int status;
        const char* reason;
    };
    const Case cases[] = {
        {{.url = server.Url("/404")}, 404, "404"},
        {{.url = server.Url("/cut")}, 200, ""},
        {{.url = server.Url("/loop")}, 302, "redirects"},
        {{.url = server.Url("/file")}, 302, "rotocol"},
        {{.url = server.Url("/other")}, 302, "rotocol"},
        {{.url = server.Url("/long"), .sizeLimit = 4000}, 200, "too long"},
        {{.url = server.Url("/longer"), .sizeLimit = 4000}, 200, "too long"},
        {{.url = server.Url("/silent"), .timeLimit = 0.2}, 0, "imed out"},
        {{.url = nobody}, 0, ""},
        {{.url = "file:///etc/hostname"}, 0, "rotocol"},
        {{.url = "no address at all"}, 0, ""},
        {{.url = ""}, 0, ""},
        {{.url = server.Url(), .headers = {{"A", "1\r\nB: 2"}}}, 0, "one line"},
        {{.url = server.Url(), .headers = {{"A: 1\r\nB", "2"}}}, 0, "one line"},
        {{.url = server.Url(), .method = "GET / HTTP/1.1\r\nA: 1\r\n\r\nGET"}, 0, "method"},
        {{.url = server.Url("/x HTTP/1.1\r\nA: 1")}, 0, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.request.url);
        HttpAnswer answer = Ask(http, c.request);
        EXPECT_FALSE(answer.Ok());
        EXPECT_EQ(answer.status, c.status);
        EXPECT_NE(answer.error.find(c.reason), std::string::npos) << answer.error;
        EXPECT_EQ(answer.body == "no such fish", c.status == 404);
    }
    for (const Request& request : server.Requests()) EXPECT_FALSE(request.headers.contains("a"));
}

TEST_F(HttpTest, LimitsTheUnpackedSizeOfAnAnswer) {
    std::string packed(100000, '\0'), plain(10 << 20, 'x');
    z_stream stream{};
    deflateInit2(&stream, 9, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(plain.data());
    stream.avail_in = uInt(plain.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    ASSERT_EQ(deflate(&stream, Z_FINISH), Z_STREAM_END);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    LocalServer server([&](const Request&) { return Reply{.headers = {"Content-Encoding: gzip"}, .body = packed}; });
    EXPECT_EQ(Ask(http, {.url = server.Url()}).body, plain);
    EXPECT_NE(Ask(http, {.url = server.Url(), .sizeLimit = 1 << 20}).error.find("too long"), std::string::npos);
}

TEST_F(HttpTest, FollowsARedirect) {
    LocalServer server([](const Request& request) -> Reply {
        if (request.path == "/old") return {.status = "302 Found", .headers = {"Location: /new", "X-Old: 1"}, .body = "moved"};
        return {.body = "here"};
    });
    HttpAnswer answer = Ask(http, {.url = server.Url("/old"), .method = "POST", .form = {{"a", "1"}}});
    EXPECT_EQ(answer.body, "here");
    EXPECT_EQ(answer.Header("X-Old"), "");
    EXPECT_EQ(server.Requests().back().method, "GET");
}

TEST_F(HttpTest, AcceptsOnlyATrustedCertificateForTheHost) {
    OwnCertificate right("127.0.0.1"), wrong("example.org");
    auto answer = [](const Request&) { return Reply{.body = "secret"}; };
    LocalServer good(answer, right.certificate, right.key), other(answer, wrong.certificate, wrong.key);
    TemporaryFolder folder;
    std::string trusted = folder.path + "/trusted.pem";
    FileSteps::Replace(trusted, right.certificate + wrong.certificate);
    Http knowing(trusted);
    EXPECT_EQ(Ask(knowing, {.url = good.Url()}).body, "secret");
    EXPECT_FALSE(Ask(knowing, {.url = other.Url()}).Ok()) << "a certificate for another host isn't accepted";
    EXPECT_FALSE(Ask(http, {.url = good.Url()}).Ok()) << "a certificate that isn't trusted isn't accepted";
    EXPECT_TRUE(other.Requests().empty()) << "no request is sent before the certificate is accepted";
}

TEST_F(HttpTest, CallsNoCallbackOfACancelledRequest) {
    LocalServer server([](const Request& request) { return Reply{.body = "x", .isSilent = request.path == "/silent"}; });
    std::vector<std::string> told;
    int twins[2];
    // The first of these requests to be answered cancels the other one and sends a new one. Then its callback fails.
    for (int i : {0, 1})
        twins[i] = http.Send({.url = server.Url("/twin")}, [&, i](const HttpAnswer&) {
            told.push_back("twin");
            http.Cancel(twins[1 - i]);
            http.Send({.url = server.Url("/last")}, [&](const HttpAnswer&) { told.push_back("last"); });
            throw std::runtime_error("a callback that fails");
        });
    int silent = http.Send({.url = server.Url("/silent")}, [&](const HttpAnswer&) { told.push_back("silent"); });
    while (server.Requests().size() < 3) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));  // so that both answers have arrived
    for (int request : {silent, silent, 12345}) http.Cancel(request);
    Wait(http, [&] { return told.size() >= 2; });
    EXPECT_EQ(told, (std::vector<std::string>{"twin", "last"}));
}

TEST_F(HttpTest, FailsAllRequestsWithoutANetwork) {
    LocalServer server([](const Request& request) { return Reply{.body = "x", .isSilent = request.path == "/silent"}; });
    std::vector<std::string> errors;
    auto note = [&](const HttpAnswer& answer) { errors.push_back(answer.error); };
    http.Send({.url = server.Url("/silent")}, note);
    while (server.Requests().empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    http.SetReachable(false);
    http.Send({.url = server.Url()}, note);
    EXPECT_TRUE(errors.empty()) << "Send() doesn't call the callback itself";
    http.Pump();
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_NE(errors[0], "");
    EXPECT_NE(errors[1], "");
    EXPECT_EQ(server.Requests().size(), 1u);
    http.SetReachable(true);
    EXPECT_TRUE(Ask(http, {.url = server.Url()}).Ok());
    EXPECT_EQ(errors.size(), 2u);
}

TEST_F(HttpTest, GivesEachParallelRequestItsOwnAnswer) {
    LocalServer server([](const Request& request) { return Reply{.body = request.path}; });
    int right = 0, all = 0;
    for (int i = 0; i < 60; ++i)
        http.Send({.url = server.Url("/" + std::to_string(i))}, [&, i](const HttpAnswer& answer) {
            ++all;
            right += answer.body == "/" + std::to_string(i);
        });
    Wait(http, [&] { return all == 60; });
    EXPECT_EQ(right, 60);
    // Destroying an Http must not hang while its requests are running.
    Http leaving;
    for (int i = 0; i < 5; ++i) leaving.Send({.url = server.Url()}, [&](const HttpAnswer&) { ++all; });
}
