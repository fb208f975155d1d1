#pragma once
// Tells the framework what game it runs: its main panels and bars, its worlds.
void SetGameRules();
