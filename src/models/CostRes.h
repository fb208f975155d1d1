#pragma once
// A price in one or more balances. Kinds that it doesn't name cost nothing.
#include <map>
#include <string_view>
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

// "1:5000;3:20": kinds with their amounts, as prices and rewards name them. Throws std::invalid_argument for anything else.
std::vector<std::pair<int, BigInteger>> ReadAmounts(std::string_view text, char separator);

class CostRes {
public:
    CostRes() = default;
    explicit CostRes(std::string_view res);  // "1:5000,2:10", each kind once
    CostRes(eRes kind, const BigInteger& amount) : resDic{{kind, amount}} {}

    const std::map<eRes, BigInteger>& GetResDic() const { return resDic; }
    bool ContainKey(eRes e) const { return resDic.contains(e); }
    BigInteger GetRes(eRes e) const { return ContainKey(e) ? resDic.at(e) : BigInteger(); }

private:
    std::map<eRes, BigInteger> resDic;
};
