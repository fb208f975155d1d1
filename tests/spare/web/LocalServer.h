#pragma once
// A web server for this machine only, whose answers the test decides.
#include <atomic>
#include <cstddef>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

struct ssl_ctx_st;

class LocalServer {
public:
    struct Request {
        std::string method, path, body;
        std::map<std::string, std::string> headers;  // names in lower case
        std::string Header(const std::string& name) const { return headers.contains(name) ? headers.at(name) : ""; }
    };
    struct Reply {
        std::string status = "200 OK";
        std::vector<std::string> headers;
        std::string body;
        std::size_t stopAfter = std::string::npos;  // closes the connection after this many bytes of the body
        bool namesLength = true;
        bool isSilent = false;  // keeps the connection open without an answer until the server ends
    };
    // Uses https when it gets a certificate and a key, both in PEM form.
    explicit LocalServer(std::function<Reply(const Request&)> answer, const std::string& certificate = "", const std::string& key = "");
    ~LocalServer();

    std::string Url(const std::string& path = "/", const std::string& host = "127.0.0.1") const;
    std::vector<Request> Requests() const;

private:
    void Serve(int line);

    std::function<Reply(const Request&)> answer_;
    ssl_ctx_st* secure_ = nullptr;
    int socket_ = -1, port_ = 0;
    mutable std::mutex lock_;
    std::vector<Request> requests_;
    std::atomic<bool> isEnding_ = false;
    std::vector<std::thread> connections_;
    std::thread listener_;
};

// A self-signed certificate for this host name or IP address.
struct OwnCertificate {
    explicit OwnCertificate(const std::string& host);
    std::string certificate, key;
};
