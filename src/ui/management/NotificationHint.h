#pragma once
// After some first successes the player is asked, by the hint figure, whether his phone may send him news of the harbour. It waits until
// he is back on the main screen.
namespace NotificationHint {
enum class Guide { GemBoard = 1, Map = 3 };  // stored in the player's record: each asks once

void Await(Guide guide);  // if his phone wants to be asked at all
bool Show();              // true if it was waiting
}  // namespace NotificationHint
