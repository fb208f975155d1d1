#pragma once
// Market and restaurant begin to go up when the player has come far enough, and are finished when their time is over.
void StepBuildingSites();  // once a second
