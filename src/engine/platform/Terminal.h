#pragma once
// The terminal or the launcher that started the game may leave before it: the game goes on, and its player ends it himself.
namespace Terminal {
void Detach();  // call first of all, before any file is opened
}
