#pragma once
// A letter to the makers of the game, with its version in the subject.
#include <string>

std::string BuildTag();   // "Tidemill_v1.5.18_Android_GP_GLO"
bool HasSupportMail();    // the settings name an address
void WriteToSupport();
