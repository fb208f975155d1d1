#pragma once
// Protects the game from wrong dates of the device, because devices lose their time and players change it. The game takes over the device's
// date when that is later than its own. It takes over an earlier date only at start, and only after the device's date has been earlier for
// a day. Other code simply uses TimeUtils.
#include <string>

#include "engine/time/DateTime.h"

namespace DeviceDate {
void Correct();   // call it at start, before any dates are compared
void Remember();  // call it with every save: stores the game's current date
// Whether a local date was saved while the device's date was wrong: it is more than 26 hours in the future, or before the game existed.
bool IsWrong(const DateTime& past);
// Repairs the end of an offer that lasts this many days: if the offer began while the device's date was wrong, it begins now. Returns
// whether `end` was changed.
bool MendOffer(std::string& end, double days);
}  // namespace DeviceDate
