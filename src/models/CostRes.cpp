#include "models/CostRes.h"

#include "core/NumberUtils.h"

CostRes::CostRes(std::string_view res) {
    auto fail = [&] { throw std::invalid_argument(fmt::format("'{}' is no price", res)); };
    for (size_t start = 0; start < res.size() || start == 0;) {
        size_t end = std::min(res.find(',', start), res.size());
        std::string entry(res.substr(start, end - start));
        size_t colon = entry.find(':');
        char* rest = nullptr;
        long kind = std::strtol(entry.c_str(), &rest, 10);
        if (colon == std::string::npos || rest != entry.c_str() + colon) fail();
        if (!resDic.emplace(eRes(kind), NumberUtils::ParseBigInteger(entry.substr(colon + 1))).second) fail();
        start = end + 1;
    }
}
