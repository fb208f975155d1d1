#pragma once
// A price in one or more currencies. GetRes() returns 0 for all others.
#include <map>
#include <string_view>
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

// Parses text like "1:5000;3:20" into kinds and amounts. Throws std::invalid_argument if an entry doesn't begin with a number and a colon.
std::vector<std::pair<int, BigInteger>> ReadAmounts(std::string_view text, char separator);

class CostRes {
public:
    CostRes() = default;
    explicit CostRes(std::string_view res);  // for example "1:5000,2:10"; throws if a kind appears twice
    CostRes(eRes kind, const BigInteger& amount) : resDic{{kind, amount}} {}

    const std::map<eRes, BigInteger>& GetResDic() const { return resDic; }
    bool ContainKey(eRes e) const { return resDic.contains(e); }
    BigInteger GetRes(eRes e) const { return ContainKey(e) ? resDic.at(e) : BigInteger(); }

private:
    std::map<eRes, BigInteger> resDic;
};
