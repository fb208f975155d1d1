#pragma once
// Asks for permission to send notifications: after the first visit to the jewel board and after the first change of chapter. A manager asks
// as soon as the player is back at the main panel.
namespace NotificationHint {
enum class Guide { GemBoard = 1, Map = 3 };  // saved: each of them asks only once

void Await(Guide guide);  // does nothing if the device needs no permission or this guide has asked before
bool Show();              // returns whether a question was waiting
}  // namespace NotificationHint
