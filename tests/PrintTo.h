#pragma once
// How failed tests print values of the game. All tests include this file: see Tests.cmake.
#include "engine/numbers/BigInteger.h"

inline void PrintTo(const BigInteger& number, std::ostream* out) { *out << number.ToString(); }
