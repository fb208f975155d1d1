#pragma once
// The village's top bar: gems, stars and coupons, each with a button to buy more, and coins without one.
#include "ui/hud/WorldTopBar.h"

class ChristmasTopPanel : public WorldTopBar {};
