#include "models/CostRes.h"

#include <charconv>

#include "core/NumberUtils.h"

std::vector<std::pair<int, BigInteger>> ReadAmounts(std::string_view text, char separator) {
    std::vector<std::pair<int, BigInteger>> amounts;
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find(separator, start), text.size());
        std::string_view entry = text.substr(start, end - start);
        int kind = 0;
        const char* colon = std::from_chars(entry.data(), entry.data() + entry.size(), kind).ptr;
        if (colon == entry.data() || colon == entry.data() + entry.size() || *colon != ':')
            throw std::invalid_argument(fmt::format("'{}' isn't an amount such as 1:5000", entry));
        amounts.emplace_back(kind, NumberUtils::ParseBigInteger(entry.substr(size_t(colon - entry.data()) + 1)));
        start = end + 1;
    }
    return amounts;
}

CostRes::CostRes(std::string_view res) {
    for (const auto& [kind, amount] : ReadAmounts(res, ','))
        if (!resDic.emplace(eRes(kind), amount).second) throw std::invalid_argument(fmt::format("'{}' contains a kind twice", res));
}
