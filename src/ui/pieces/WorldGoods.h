#pragma once
// The pictures of what the town and the event worlds give. PropInfo knows those of the harbour's own things.
#include <string>

class GameObject;
struct PropInfo;

std::string WorldGoodsPicture(const PropInfo& prop);  // empty for others
bool IsRareBuilding(int building);
void ShowHousePieces(GameObject& frame, int building);  // in a HousePieces
