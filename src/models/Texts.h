#pragma once
// Texts in the player's language.
#include <string>

#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/text/LocalizationManager.h"

inline std::string Localized(const std::string& key) { return Mgr::localizationMgr() ? Mgr::localizationMgr()->GetStr(key) : key; }
// Adds the language's punctuation, as in "Income:".
inline std::string AsLabel(const std::string& text) { return FillText(Localized("Common_Label"), text); }

// Gives the text a colour that the templates know by name: InColor("gain", "+5").
std::string InColor(std::string_view name, const std::string& text);
