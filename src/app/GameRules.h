#pragma once
// Sets the game's services, and the rules through which the framework knows its main panels and top bars.
void SetGameRules();
