#pragma once
// How the prizes of the sailing adventure look.
#include <string>

class RewardItem;

std::string SailingRewardPicture(const RewardItem& reward);
std::string SailingRewardName(const RewardItem& reward);
