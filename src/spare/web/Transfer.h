#pragma once
// One request while the network thread processes it.
#include <memory>
#include <string>

#include "spare/web/Http.h"

class DownloadedFile;

class Transfer {
public:
    Transfer(int id, HttpRequest request, const std::string& trustedCertificates, std::function<void(HttpProgress)> progress);
    ~Transfer();
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    int Id() const { return id_; }
    void* Handle() const { return easy_; }  // the library's handle; null when the request can't be sent at all
    // Call this when the library has finished. Returns true when Answer() is ready, false when the request must be sent again from the beginning.
    bool Finish(int libraryResult);
    HttpAnswer& Answer() { return answer_; }

private:
    void SetUp();
    void SetBody();
    void SetHeaders();
    void AddHeader(const std::string& name, const std::string& value);
    void Fail(std::string why);
    void TakeHeader(std::string_view line);
    bool TakeBody(std::string_view bytes);
    bool BeginAnswer();

    static std::size_t OnHeader(char* bytes, std::size_t size, std::size_t count, void* self);
    static std::size_t OnBody(char* bytes, std::size_t size, std::size_t count, void* self);

    int id_;
    HttpRequest request_;
    std::function<void(HttpProgress)> progress_;
    HttpAnswer answer_;
    void* easy_ = nullptr;
    struct curl_slist* headers_ = nullptr;
    char libraryError_[256] = {};
    std::unique_ptr<DownloadedFile> file_;
    HttpProgress soFar_;
    bool hasBody_ = false, hasAnswerBegun_ = false, mustRestart_ = false;
};
