#pragma once
// Simple web requests: a page by its address, a form, or any HttpRequest. Http always checks certificates.
#include <set>
#include <vector>

#include "engine/time/Callback.h"
#include "framework/IMgr.h"

struct HttpRequest;

namespace CFramework {

class WebManager : public IMgr {
public:
    using Done = Callback<void(const std::string&)>;
    void Get(const std::string& url, Done cb, Done errCb);
    void Post(const std::string& url, const std::vector<std::pair<std::string, std::string>>& entity, Done postCb, Done errCb);
    virtual void SendWebRequest(const std::string& url, Done cb, Done errCb) { Get(url, std::move(cb), std::move(errCb)); }
    virtual void SendWebRequest(HttpRequest request, Done cb, Done errCb);
    // RemoteCertificateValidationCallback() returns whether a server's certificate would be accepted; no request uses it. The certificate
    // must exist and belong to the host. Other errors are accepted if only the revocation can't be determined, or if `recheck` returns true.
    enum PolicyErrors { None = 0, NotAvailable = 1, NameMismatch = 2, ChainErrors = 4 };
    enum class ChainStatus { RevocationStatusUnknown, Other };
    static bool RemoteCertificateValidationCallback(int sslPolicyErrors, const std::vector<ChainStatus>& chain, bool (*recheck)());
    void Init() override {}
    bool IsInited() override;
    bool CanSkip() override { return true; }
    void Dispose() override;
    const char* FullName() const override { return "CFramework.WebManager"; }

private:
    std::set<int> running_;
};

}  // namespace CFramework
