#pragma once
// An income per minute, as players see it: "1.2K/min".
#include "core/StringUtils.h"
#include "models/Texts.h"

inline std::string PerMinuteText(const BigInteger& coins) { return StringUtils::GetNumStr(coins) + "/" + Localized("Common_MinuteLowerAbbreviate"); }
