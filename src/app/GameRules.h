#pragma once
// Sets the game's services, and the rules from which the framework knows the game's main panels and top bars.
void SetGameRules();
