#pragma once
// The store's own window for a review.
#include "engine/time/Callback.h"

namespace InAppReviewUtil {
void OpenReview(Callback<void()> fallCallback);  // called when it can't be shown
}
