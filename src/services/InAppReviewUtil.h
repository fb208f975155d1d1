#pragma once
// The store's own window for a review, and the game's page there.
#include "engine/time/Callback.h"

namespace InAppReviewUtil {
void OpenReview(Callback<void()> fallCallback);  // called when it can't be shown
bool HasStorePage();  // the settings name one
void OpenStorePage();
}
