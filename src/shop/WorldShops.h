#pragma once
// What worlds to come tell the shop once they are there. Income they tell the player's model, as everywhere.
#include "models/neighbours/Neighbour.h"

class GameObject;
class ShopItemInfo;
class UGUIListAdapter;

// The town has cells of its own for the six goods of the day, and a copy of a bought one that rises from its cell.
struct ITownShop : Tracked {
    virtual bool ChooseCells(UGUIListAdapter&) { return false; }  // their class and their template; false: the shop's own
    virtual GameObject* MakeRisingCopy(GameObject& /*parent*/, const ShopItemInfo&) { return nullptr; }
};

// Christmas has a ladder of packs as long as it lasts.
struct IChristmasShop : Tracked {
    virtual double GetLeftTime() { return 0; }  // seconds; 0: it isn't on
};
