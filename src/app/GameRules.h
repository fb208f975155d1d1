#pragma once
// Sets the services and rules through which the framework knows this game: its main panels, top bars and worlds.
void SetGameRules();
