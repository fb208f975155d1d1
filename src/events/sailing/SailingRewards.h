#pragma once
// Sprites and names of the sailing adventure's rewards.
#include <string>

class Image;
class RewardItem;

void SetIconSprite(Image* icon, const RewardItem& reward);  // shows the manager if the reward is a manager's card
std::string SailingRewardName(const RewardItem& reward);
