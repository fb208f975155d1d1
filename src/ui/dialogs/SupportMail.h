#pragma once
// A mail to the developers, with the game's version in the subject.
#include <string>

std::string BuildTag();  // such as "Tidemill_v1.5.18_Android_GP_GLO"
bool HasSupportMail();   // whether the remote configuration has an address
void WriteToSupport();
