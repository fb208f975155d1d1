#pragma once
// Pictures and names of the sailing adventure's rewards.
#include <string>

class Image;
class RewardItem;

void SetIconSprite(Image* icon, const RewardItem& reward);  // for a manager's card, the manager
std::string SailingRewardName(const RewardItem& reward);
