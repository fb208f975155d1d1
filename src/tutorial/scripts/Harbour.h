#pragma once
// Actions and conditions in the harbour that several tutorials use.
class Component;
class GameObject;
class MarketManagerCom;
class RestaurantManagerCom;
class RoomCom;
class WharfCom;

void ShowBeltButton();
void PushBelt();  // taps the button of the first belt
bool BeltIsFull();
// Gives the belt 100 seconds of energy, enough for the steps that wait for crates.
void KeepBeltRunning();
// Releases buttons that are held, so that they stop buying.
void StopHeldButtons();
void WakeButton(const char* target);  // enables a button that was grey
void BeginInHarbour();                // closes the offline panel
bool HasOpenedChests();               // no chest and no list of its contents is open
void PauseGame();
void ResumeGame();

int Chapter();  // the chapter's id + 1
int Stars();
int ProducedSalmon();
bool IsPastFirstChapter();
bool IsPastSecondChapter();

RoomCom* FirstRoom();  // these functions return null while the object doesn't exist
WharfCom* FirstWharf();
MarketManagerCom* Market();
RestaurantManagerCom* Restaurant();
GameObject* ObjectOf(const Component* thing);
