#pragma once
// Builds the market and the restaurant when the player has enough stars: begins a building if its tutorial hasn't begun it, and finishes it
// when the building time has passed. From the third chapter on, the market is finished immediately.
void StepBuildingSites();  // call it once a second
