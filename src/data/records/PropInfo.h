#pragma once
// A kind of prop with its amount. Rewards and purchases consist of these.
#include <string>
#include <string_view>

#include "engine/data/Fields.h"
#include "engine/numbers/BigInteger.h"

struct PropInfo {
    int PropId = 0;  // an ePropId
    int PropNum = 0;
    std::string BigPropNum;  // the amount as text, for amounts of any size; if empty, PropNum has the amount
    float Multiple = 0;
    FIELDS(PropId, PropNum, BigPropNum, Multiple)
    int _extNum = 0;  // extra id, such as a card's manager; not saved with the prop

    void InitDefault();
    static PropInfo GetNew(int id, int num);
    static PropInfo GetNew(int id, const BigInteger& num);
    static PropInfo GetNew(int id, const std::string& numStr);
    static PropInfo GetNew(int id, int num, int extNum);
    // "3_20" is 20 gems, "18_1_105" a card of manager 105. Throws std::invalid_argument if the amount is missing or a part isn't a number.
    static PropInfo GetNew(std::string_view str);
    static PropInfo Copy(const PropInfo& p);  // copies only PropId and PropNum

    int GetPropId() const { return PropId; }
    void SetPropId(int t) { PropId = t; }
    int GetExtNum() const { return _extNum; }
    void SetExtNum(int num) { _extNum = num; }
    // The amount times Multiple, never negative. For an amount in BigPropNum, a Multiple below 1 counts as 1. If PropNum times Multiple is
    // too large for an int, returns 0.
    int RealNum() const;
    BigInteger GetBigPropNum() const;  // at least 1 if the amount comes from PropNum
    std::string GetIconUrl() const;
    std::string GetBigIconUrl() const;
};
