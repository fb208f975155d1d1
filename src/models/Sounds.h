#pragma once
// The few sounds that models play themselves.
#include <string>

// At the settings' volume; silent before the sounds are there.
void PlaySound(const std::string& name);
