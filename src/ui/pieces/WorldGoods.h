#pragma once
// Pictures of chests, and of many rewards that belong to the restaurant, the town or event worlds. PropInfo::GetIconUrl() returns those of
// other rewards.
#include <string>

class GameObject;
struct PropInfo;

std::string WorldGoodsPicture(const PropInfo& prop);  // empty for other rewards
bool IsRareBuilding(int building);
void ShowHousePieces(GameObject& frame, int building);  // frame: an object of the template HousePieces
