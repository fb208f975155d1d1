#pragma once
// Protects the game from wrong dates of the device, because devices lose their time and players change it. The game's clock follows the
// device's date at start and when that runs ahead later, but returns to an earlier time only after the device's date has been earlier for a
// day. Other code simply uses TimeUtils.
#include <string>

#include "engine/time/DateTime.h"

namespace DeviceDate {
void Correct();   // call it at start, before any dates are compared
void Remember();  // call it with every save: stores the current time as the latest one seen
// Whether a local date was saved while the device's date was wrong: it lies further in the future than any two time zones differ, or before
// the game existed.
bool IsWrong(const DateTime& past);
// Repairs the end of an offer that lasts this many days: if the offer began while the device's date was wrong, it begins now. Returns
// whether `end` was changed.
bool MendOffer(std::string& end, double days);
}  // namespace DeviceDate
