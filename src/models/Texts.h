#pragma once
// Texts in the player's language, for models that name things.
#include <string>

#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/text/LocalizationManager.h"

inline std::string Localized(const std::string& key) { return Mgr::localizationMgr() ? Mgr::localizationMgr()->GetStr(key) : key; }
inline std::string AsLabel(const std::string& text) { return FillText(Localized("Common_Label"), text); }  // "Income:", as the language writes it

// In a colour that has a name, as templates do it: InColor("gain", "+5").
std::string InColor(std::string_view name, const std::string& text);
