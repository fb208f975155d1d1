#pragma once
// Returns a unique id: a random UUID as 32 hexadecimal digits.
#include <string>

std::string NewId();
