#pragma once
// How far the device's date can be believed. Devices lose their time, and players turn it. The game's own clock follows the date at the start,
// and when it runs ahead later; but it never goes back to where it has been already. So everybody else just asks TimeUtils.
#include <string>

#include "engine/time/DateTime.h"

namespace DeviceDate {
void Correct();   // at the start, before anybody compares dates
void Remember();  // with each save: so late it was
// A stored local date that lies further ahead than two zones are apart was stored while the device's date was wrong.
bool IsWrong(const DateTime& past);
// An offer for so many days that was begun while the device's date was wrong begins now. It is known by its end.
void MendOffer(std::string& end, double days);
}  // namespace DeviceDate
