#pragma once
// What several tutorials do in the harbour, and how far its player has come.
class Component;
class GameObject;
class MarketManagerCom;
class RestaurantManagerCom;
class RoomCom;
class WharfCom;

void ShowBeltButton();
void PushBelt();         // a tap on the first belt's button
bool BeltIsFull();
void KeepBeltRunning();  // long enough for what the tutorial waits for
void StopHeldButtons();  // a finger that still buys lets go
void WakeButton(const char* target);  // one that was grey until now
void BeginInHarbour();   // nothing lies over it
bool HasOpenedChests();  // and seen what they held
void PauseGame();
void ResumeGame();

int Chapter();           // from 0
int Stars();
int ProducedSalmon();
bool IsPastFirstChapter();
bool IsPastSecondChapter();

RoomCom* FirstRoom();    // these are none while they aren't there
WharfCom* FirstWharf();
MarketManagerCom* Market();
RestaurantManagerCom* Restaurant();
GameObject* ObjectOf(const Component* thing);
