#pragma once
// Starts building the market and the restaurant when the player has come far enough, and finishes them when their time is over.
void StepBuildingSites();  // call it once a second
