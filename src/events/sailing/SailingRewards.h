#pragma once
// How the prizes of the sailing adventure look.
#include <string>

class Image;
class RewardItem;

void SetIconSprite(Image* icon, const RewardItem& reward);  // a card shows its manager
std::string SailingRewardName(const RewardItem& reward);
