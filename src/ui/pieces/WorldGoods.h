#pragma once
// Pictures of rewards that belong to the town or to event worlds. PropInfo has those of the harbour.
#include <string>

class GameObject;
struct PropInfo;

std::string WorldGoodsPicture(const PropInfo& prop);  // empty for rewards of the harbour
bool IsRareBuilding(int building);
void ShowHousePieces(GameObject& frame, int building);  // frame: an object of the template HousePieces
