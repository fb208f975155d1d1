#pragma once
// How far the device's date can be believed. Devices lose their time, and players turn it. The game's own clock follows the date at the start,
// and when it runs ahead later; but it never goes back to where it has been already. So everybody else just asks TimeUtils.
#include <string>

#include "engine/time/DateTime.h"

namespace DeviceDate {
void Correct();   // at the start, before anybody compares dates
void Remember();  // with each save: so late it was
// Whether a local date was stored while the device's date was wrong: it is further ahead than two time zones are apart, or from before the
// game existed.
bool IsWrong(const DateTime& past);
// An offer for so many days that was begun while the device's date was wrong begins now. It is known by its end.
// Returns whether the end was changed.
bool MendOffer(std::string& end, double days);
}  // namespace DeviceDate
