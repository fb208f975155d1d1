#pragma once
// The village's top bar: its coins, which can't be bought here, gems, stars and coupons.
#include "ui/hud/WorldTopBar.h"

class ChristmasTopPanel : public WorldTopBar {};
