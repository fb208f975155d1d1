#pragma once
// The village's top bar: coins, which aren't for sale here, gems, stars and coupons.
#include "ui/hud/WorldTopBar.h"

class ChristmasTopPanel : public WorldTopBar {};
