#include "spare/web/Transfer.h"

#include <curl/curl.h>

#include "spare/web/DownloadedFile.h"

namespace {
constexpr std::int64_t MemoryLimit = 64ll << 20, FileLimit = 4ll << 30;
constexpr long ConnectSeconds = 20, SilentSeconds = 60, Redirects = 5;

bool IsSameWord(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return std::tolower(static_cast<unsigned char>(x)) == std::tolower(static_cast<unsigned char>(y)); });
}

bool IsOneLine(std::string_view text) { return text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos; }

std::string Escaped(CURL* easy, const std::string& text) {
    char* escaped = curl_easy_escape(easy, text.data(), int(text.size()));
    std::string result = text.empty() || !escaped ? "" : escaped;
    curl_free(escaped);
    return result;
}
}  // namespace

std::string_view HttpAnswer::Header(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (IsSameWord(key, name)) return value;
    return {};
}

Transfer::Transfer(int id, HttpRequest request, const std::string& trustedCertificates, std::function<void(HttpProgress)> progress)
    : id_(id), request_(std::move(request)), progress_(std::move(progress)) {
    try {
        if (!request_.saveTo.empty()) file_ = std::make_unique<DownloadedFile>(request_.saveTo, request_.url, request_.sizeLimit > 0 ? request_.sizeLimit : FileLimit);
        easy_ = curl_easy_init();
        if (!easy_) throw std::bad_alloc();
        SetUp();
        if (!trustedCertificates.empty()) curl_easy_setopt(easy_, CURLOPT_CAINFO, trustedCertificates.c_str());
    } catch (const std::exception& e) {
        Fail(e.what());
        curl_easy_cleanup(easy_);
        easy_ = nullptr;
    }
}

Transfer::~Transfer() {
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
}

void Transfer::Fail(std::string why) {
    if (answer_.error.empty()) answer_.error = std::move(why);
}

void Transfer::AddHeader(const std::string& name, const std::string& value) {
    if (name.empty() || name.find(':') != name.npos || !IsOneLine(name) || !IsOneLine(value)) throw std::invalid_argument("a header must be one line and have a name without colons: " + name);
    // An empty value needs this form; with the usual one, the library would remove the header.
    headers_ = curl_slist_append(headers_, (value.empty() ? name + ";" : name + ": " + value).c_str());
}

void Transfer::SetUp() {
    auto set = [this](CURLoption option, auto value) {
        if (CURLcode code = curl_easy_setopt(easy_, option, value); code != CURLE_OK) throw std::runtime_error(curl_easy_strerror(code));
    };
    bool isSecure = IsSameWord(request_.url.substr(0, 6), "https:");
    set(CURLOPT_URL, request_.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, Redirects);
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    set(CURLOPT_SSL_VERIFYHOST, 2L);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // the game doesn't wait for a name server when it ends
    set(CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, SilentSeconds);
    if (request_.timeLimit > 0) set(CURLOPT_TIMEOUT_MS, std::max(1L, long(std::min(request_.timeLimit, 1e6) * 1000)));
    if (!file_) set(CURLOPT_ACCEPT_ENCODING, "");  // all compressions that the library supports
    set(CURLOPT_USERAGENT, "Tidemill");
    set(CURLOPT_ERRORBUFFER, libraryError_);
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
    set(CURLOPT_WRITEDATA, this);
    SetBody();
    SetHeaders();
}

void Transfer::SetBody() {
    std::string& method = request_.method;
    bool isForm = request_.body.empty() && (request_.isForm || !request_.form.empty());
    hasBody_ = isForm || !request_.body.empty() || !request_.contentType.empty() || method == "POST";
    if (!std::all_of(method.begin(), method.end(), [](char c) { return c >= 'A' && c <= 'Z'; })) throw std::invalid_argument("no such method: " + method);
    if (isForm) {
        for (const auto& [name, value] : request_.form)
            request_.body += (request_.body.empty() ? "" : "&") + Escaped(easy_, name) + "=" + Escaped(easy_, value);
        request_.contentType = "application/x-www-form-urlencoded";
    }
    if (request_.contentType.empty()) request_.contentType = "application/json";
    if (hasBody_) {
        curl_easy_setopt(easy_, CURLOPT_POST, 1L);
        curl_easy_setopt(easy_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
        curl_easy_setopt(easy_, CURLOPT_POSTFIELDS, request_.body.c_str());
    }
    if (method == "HEAD") curl_easy_setopt(easy_, CURLOPT_NOBODY, 1L);
    // Set the method only when the library wouldn't choose it, because a set one also stays after a redirect.
    else if (!method.empty() && method != (hasBody_ ? "POST" : "GET")) curl_easy_setopt(easy_, CURLOPT_CUSTOMREQUEST, method.c_str());
}

void Transfer::SetHeaders() {
    curl_slist_free_all(std::exchange(headers_, nullptr));
    for (const auto& [name, value] : request_.headers) AddHeader(name, value);
    if (hasBody_) {
        AddHeader("Content-Type", request_.contentType);
        headers_ = curl_slist_append(headers_, "Expect:");  // sends the body without waiting for permission
    }
    bool isRest = file_ && file_->Length() > 0;
    if (isRest && !file_->Version().empty()) AddHeader("If-Range", file_->Version());
    curl_easy_setopt(easy_, CURLOPT_RANGE, isRest ? fmt::format("{}-", file_->Length()).c_str() : nullptr);
    curl_easy_setopt(easy_, CURLOPT_HTTPHEADER, headers_);
}

void Transfer::TakeHeader(std::string_view line) {
    while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
    // After a redirect, the headers begin again.
    if (line.starts_with("HTTP/")) answer_.headers.clear();
    std::size_t colon = line.find(':');
    if (colon == line.npos) return;
    std::size_t value = line.find_first_not_of(" \t", colon + 1);
    answer_.headers.emplace_back(line.substr(0, colon), value == line.npos ? "" : line.substr(value));
}

bool Transfer::BeginAnswer() {
    hasAnswerBegun_ = true;
    long status = 0;
    curl_off_t announced = -1;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(easy_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
    answer_.status = int(status);
    soFar_.total = std::max<std::int64_t>(announced, 0);
    if (!file_) return true;
    // The server has refused to continue a partial file: perhaps the part doesn't fit.
    bool isRefusedPart = status == 416 && file_->Length() > 0;
    if (isRefusedPart || (status < 300 && file_->Begin(answer_, announced) == DownloadedFile::Next::StartOver)) {
        file_->StartOver();
        mustRestart_ = true;
        return false;
    }
    if (status < 300) soFar_ = {file_->Length(), file_->Total()};
    return true;
}

bool Transfer::TakeBody(std::string_view bytes) {
    try {
        if (!hasAnswerBegun_ && !BeginAnswer()) return false;
        if (file_ && answer_.status < 300) {
            file_->Append(bytes);
        } else {
            std::int64_t limit = request_.sizeLimit > 0 && !file_ ? request_.sizeLimit : MemoryLimit;
            if (std::int64_t(answer_.body.size() + bytes.size()) > limit) throw std::runtime_error("the answer is too long");
            answer_.body += bytes;
        }
        soFar_.done += std::int64_t(bytes.size());
        if (answer_.status < 300) progress_(soFar_);
        return true;
    } catch (const std::exception& e) {
        Fail(e.what());
        return false;
    }
}

bool Transfer::Finish(int libraryResult) {
    try {
        if (libraryResult == CURLE_OK && !hasAnswerBegun_) BeginAnswer();
        if (mustRestart_) {
            mustRestart_ = hasAnswerBegun_ = false;
            answer_ = {};
            SetHeaders();
            return false;
        }
        if (long status = 0; !hasAnswerBegun_ && curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status) == CURLE_OK) answer_.status = int(status);
        if (libraryResult != CURLE_OK) Fail(libraryError_[0] ? libraryError_ : curl_easy_strerror(CURLcode(libraryResult)));
        else if (answer_.status >= 400) Fail(fmt::format("HTTP status {}", answer_.status));
        else if (file_ && answer_.status >= 300) Fail(fmt::format("HTTP status {} without a file", answer_.status));
        else if (file_ && answer_.error.empty()) file_->Complete();
    } catch (const std::exception& e) {
        Fail(e.what());
    }
    file_.reset();
    return true;
}

std::size_t Transfer::OnHeader(char* bytes, std::size_t size, std::size_t count, void* self) {
    static_cast<Transfer*>(self)->TakeHeader({bytes, size * count});
    return size * count;
}

std::size_t Transfer::OnBody(char* bytes, std::size_t size, std::size_t count, void* self) {
    return static_cast<Transfer*>(self)->TakeBody({bytes, size * count}) ? size * count : 0;
}
