#pragma once
// Requests to web servers. They run on a thread of their own; answers arrive on the main thread, inside Pump, which
// Net calls once a frame. Only http and https, certificates always checked.
//
//   http.Send({.url = "https://example.org/time"}, [](const HttpAnswer& a) { if (a.Ok()) Use(a.body); });
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

using HttpFields = std::vector<std::pair<std::string, std::string>>;  // in this order

struct HttpRequest {
    std::string url;
    std::string method;               // empty: GET, or POST when there is a form or a body
    HttpFields headers;
    bool isForm = false;              // send `form` even when it is empty
    HttpFields form;
    std::string body;                 // takes the place of the form
    std::string contentType;          // of the body; empty: application/json
    double timeLimit = 0;             // seconds for the whole; 0: as long as data keeps coming
    std::int64_t sizeLimit = 0;       // bytes of the answer; 0: 64 MB in memory, 4 GB into a file

    // The answer goes into this file and replaces it in one step once it is complete. Until then it grows beside it as
    // FILE.temp, and the next request for the same url goes on from there.
    std::string saveTo;
};

struct HttpAnswer {
    int status = 0;                   // 0: no answer
    std::string error;                // empty: all has arrived, with a status below 400
    std::string body;
    HttpFields headers;
    bool Ok() const { return error.empty(); }
    std::string_view Header(std::string_view name) const;  // any case; empty when it is missing
};

struct HttpProgress {
    std::int64_t done = 0;            // bytes, those of an earlier, interrupted transfer included
    std::int64_t total = 0;           // 0: the server doesn't say
};

class Http {
public:
    using Done = std::function<void(const HttpAnswer&)>;
    using Progress = std::function<void(const HttpProgress&)>;

    // Certificates to trust in place of the system's; empty: the system's.
    explicit Http(std::string trustedCertificates = {});
    ~Http();  // ends all transfers; nobody is told

    // Answers exactly once, in a later Pump, unless it is cancelled. The number is for Cancel and never 0.
    int Send(HttpRequest request, Done done, Progress progress = {});
    // Neither callback runs after this. A started file stays to be resumed.
    void Cancel(int request);
    void CancelAll();

    void Pump();

    // Off: running and new requests fail, as on a phone without network.
    void SetReachable(bool reachable);

    Http(const Http&) = delete;
    Http& operator=(const Http&) = delete;

private:
    struct Inside;
    std::unique_ptr<Inside> inside_;
};
