#include "framework/WebManager.h"

#include "core/DebugMode.h"
#include "core/SupportBehavior.h"
#include "engine/net/Http.h"
#include "engine/net/Net.h"

namespace CFramework {

namespace {
// Credentials never stand in the log.
std::string Masked(const std::string& name, const std::string& value) {
    std::string lower = name;
    std::transform(lower.begin(), lower.end(), lower.begin(), [](char c) { return char(std::tolower(uint8_t(c))); });
    for (const char* secret : {"authorization", "cookie", "password", "passwd", "token", "secret", "key", "credential"})
        if (lower.find(secret) != std::string::npos) return "***";
    return value;
}

std::string MaskedForm(const HttpFields& form) {
    std::string body;
    for (const auto& [name, value] : form) body += fmt::format("{}{}={}", body.empty() ? "" : "&", name, Masked(name, value));
    return body;
}

void LogFailure(const HttpRequest& request, const HttpAnswer& answer) {
    Log::Info("[WebManager] request----------------------------------");
    Log::Info("[WebManager] req.url:{}", request.url.substr(0, request.url.find('?')));
    if (request.isForm || !request.body.empty()) {
        Log::Info("[WebManager] req.uploadHandler.data:{}", request.isForm ? MaskedForm(request.form) : fmt::format("{} bytes", request.body.size()));
        Log::Info("[WebManager] req.uploadHandler.contentType:{}", request.isForm ? "application/x-www-form-urlencoded" : request.contentType);
    }
    Log::Info("[WebManager] req.error:{}", answer.error);
    Log::Info("[WebManager] response----------------------------------");
    for (const auto& [name, value] : answer.headers) Log::Info("[WebManager] header---{}:{}", name, Masked(name, value));
    Log::Info("[WebManager] req.downloadHandler.text:{}", answer.body);
    Log::Info("[WebManager] req.error:{}", answer.error);
}
}  // namespace

bool WebManager::IsInited() { return SupportBehavior::inst() != nullptr; }

void WebManager::Get(const std::string& url, Done cb, Done errCb) {
    HttpRequest request;
    request.url = url;
    SendWebRequest(std::move(request), std::move(cb), std::move(errCb));
}

void WebManager::Post(const std::string& url, const std::vector<std::pair<std::string, std::string>>& entity, Done postCb, Done errCb) {
    HttpRequest request;
    request.url = url;
    request.isForm = true;
    for (const auto& [name, value] : entity) {
        request.form.emplace_back(name, value);
        DebugLog("[{}] = {}", name, Masked(name, value));
    }
    SendWebRequest(std::move(request), std::move(postCb), std::move(errCb));
}

void WebManager::SendWebRequest(HttpRequest request, Done cb, Done errCb) {
    if (!IsInited()) return;
    HttpRequest sent = request;
    int id = Net::Web().Send(std::move(request), [sent, cb, errCb](const HttpAnswer& answer) {
        if (answer.Ok()) {
            cb(answer.body);
            return;
        }
        errCb(answer.error);
        if (DataStatic::isDebuggerModel()) LogFailure(sent, answer);
    });
    running_.push_back(id);
}

void WebManager::Dispose() {
    for (int id : std::exchange(running_, {})) Net::Web().Cancel(id);
}

bool WebManager::RemoteCertificateValidationCallback(int sslPolicyErrors, const std::vector<ChainStatus>& chain, bool (*recheck)()) {
    if (sslPolicyErrors == None) return true;
    if (sslPolicyErrors & (NameMismatch | NotAvailable)) return false;
    for (ChainStatus status : chain)
        if (status != ChainStatus::RevocationStatusUnknown && !(recheck && recheck())) return false;
    return true;
}

}  // namespace CFramework
