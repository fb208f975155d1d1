#pragma once
// How many minutes of the time zone's offset are summer time. The rest of the offset is the same all year.
namespace SummerTime {
int Minutes();
void SetMinutes(int minutes);
}
