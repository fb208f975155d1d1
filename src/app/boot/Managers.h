#pragma once
// The table of the game's managers, in the order in which they start, and what connects them with the player's records.
void SetManagers();
