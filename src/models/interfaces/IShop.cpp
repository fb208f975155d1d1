#include "models/interfaces/IShop.h"

#include "core/TimeUtils.h"

double FreeOffer::SecondsLeft() const {
    bool isFirstToday = limit != NoLimit && today == 0;
    return isFirstToday ? 0 : std::max(0.0, coolDown - TimeUtils::GetTimeSub(TimeUtils::GetDateTime(), last));
}
