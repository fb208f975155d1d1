#pragma once
// Actions and conditions in the harbour that several tutorials use.
class Component;
class GameObject;
class MarketManagerCom;
class RestaurantManagerCom;
class RoomCom;
class WharfCom;

void ShowBeltButton();
void PushBelt();  // taps the first belt, but adds more energy than usual: 10 seconds
bool BeltIsFull();
// Fills the first belt's energy, which lasts 100 seconds.
void KeepBeltRunning();
// Stops held buttons from buying more.
void StopHeldButtons();
void EnableButton(const char* target);
void BeginInHarbour();   // closes the offline panel
bool AreChestsClosed();  // no chest and no list of its contents is open
void PauseGame();
void ResumeGame();

int Chapter();  // 0 for the first chapter
int Stars();
int ProducedSalmon();
bool IsPastFirstChapter();
bool IsPastSecondChapter();

RoomCom* FirstRoom();  // these functions return null while the object doesn't exist
WharfCom* FirstWharf();
MarketManagerCom* Market();
RestaurantManagerCom* Restaurant();
GameObject* ObjectOf(const Component* thing);
