#pragma once
// Lets the game continue when the terminal or launcher that started it is closed.
namespace Terminal {
void Detach();  // call before any file is opened
}
