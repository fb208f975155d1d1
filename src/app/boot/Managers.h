#pragma once
// Registers the game's managers in the order in which they start, and connects them with the player's record.
void SetManagers();
