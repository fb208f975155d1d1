#pragma once
// Starts building the market and the restaurant when the player has reached the required chapter and stars, and finishes them when their
// building time has passed.
void StepBuildingSites();  // call it once a second
