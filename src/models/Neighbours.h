#pragma once
// All interfaces through which models ask the features above them. Include the one you need instead: a change of any of
// them compiles again whoever includes this.
#include "models/neighbours/IAnalytics.h"
#include "models/neighbours/IBadges.h"
#include "models/neighbours/IDeviceServices.h"
#include "models/neighbours/IMissions.h"
#include "models/neighbours/INetFish.h"
#include "models/neighbours/IPanels.h"
#include "models/neighbours/IPiggyBank.h"
#include "models/neighbours/ISailing.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITowns.h"
#include "models/neighbours/ITutorials.h"
#include "models/neighbours/IWorlds.h"
