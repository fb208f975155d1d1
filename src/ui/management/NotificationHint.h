#pragma once
// Asks for permission to send notifications: after the first visit to the jewel board and after the first change of chapter. A manager asks
// as soon as the player is back at the main panel.
namespace NotificationHint {
enum class Guide { GemBoard = 1, Map = 3 };  // the numbers are saved, because each guide asks only once

void Await(Guide guide);  // does nothing if no permission is needed or the guide has asked
bool Show();              // asks now if a guide is waiting; returns whether it asked
}  // namespace NotificationHint
