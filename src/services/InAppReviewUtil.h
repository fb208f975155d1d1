#pragma once
// The store's review window, and the game's page in the store.
#include "engine/time/Callback.h"

namespace InAppReviewUtil {
void OpenReview(Callback<void()> fallCallback);  // calls fallCallback if the window can't be shown
bool HasStorePage();                             // whether the settings contain the address of the game's page
void OpenStorePage();
}
