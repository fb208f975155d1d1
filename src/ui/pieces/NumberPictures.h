#pragma once
// Writes a small number with drawn digits. The holder's first child, which stays as it is, is copied for each of them.
class GameObject;

namespace NumberPictures {
void Show(GameObject& holder, int number);  // below 1: nothing changes
}
