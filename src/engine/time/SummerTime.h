#pragma once
// How many minutes of the clock's zone are summer time. Without them it is the same all year.
namespace SummerTime {
int Minutes();
void SetMinutes(int minutes);
}
