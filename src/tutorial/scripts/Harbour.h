#pragma once
// What several lessons do in the harbour.
void ShowBeltButton();
void PushBelt();         // a tap on the first belt's button
bool BeltIsFull();
void KeepBeltRunning();  // long enough for what the lesson waits for
void StopHeldButtons();  // a finger that still buys lets go
void WakeButton(const char* target);  // one that was grey until now
void BeginInHarbour();   // nothing lies over it
