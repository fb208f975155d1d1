#include "models/interfaces/Service.h"

namespace {
struct Missed {
    std::vector<std::pair<std::string_view, bool (*)()>> asked;
};
}  // namespace

void ReportMissingService(std::string_view name, bool (*isAnswered)()) { Context::Of<Missed>().asked.emplace_back(name, isAnswered); }

std::vector<std::string_view> MissingServices() {
    std::vector<std::string_view> names;
    for (auto [name, isAnswered] : Context::Of<Missed>().asked)
        if (!isAnswered()) names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}
