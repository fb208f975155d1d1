#pragma once
// A remote configuration service that immediately returns the values that the test has set.
#include "framework/RemoteConfigManager.h"

class GivenRemoteConfig : public IRemoteConfigService {
public:
    static inline std::map<std::string, std::string> values;
    void Fetch(std::function<void()> done) override { done(); }
    std::optional<std::string> Get(const std::string& key) override {
        auto found = values.find(key);
        return found == values.end() ? std::nullopt : std::optional(found->second);
    }
};
