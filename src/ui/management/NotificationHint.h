#pragma once
// Asks for permission to send notifications: after the first visit to the jewel board and after the first change of chapter. The guide asks
// as soon as the player is back at the main panel.
namespace NotificationHint {
enum class Guide { GemBoard = 1, Map = 3 };  // occasions to ask, once each; the numbers are saved

void Await(Guide guide);  // makes Show() ask, once for each occasion, if permission is needed
bool Show();              // asks if Await() has requested it; returns whether it asked
}  // namespace NotificationHint
