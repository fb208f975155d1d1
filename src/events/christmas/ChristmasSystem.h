#pragma once
// What the tasks of the Christmas event hear of the village. They count while the event is open.
#include "engine/numbers/BigInteger.h"

namespace ChristmasSystem {
void SignIn();  // counts the day, once
void OnUnlockMachine(int machine);
void OnUpgradeMachine(int machine);
void OnUpgradeShip(int wharf);
void CompleteOrders();
void UpgradeManager();
void OnGetMoney(const BigInteger& gain);
bool CanGetMissionReward();
}  // namespace ChristmasSystem
