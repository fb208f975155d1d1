#pragma once
// An id that nobody else has: 32 hexadecimal digits of a random UUID.
#include <string>

std::string NewId();
