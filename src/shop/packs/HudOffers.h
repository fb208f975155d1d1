#pragma once
// Offers at the side of the main screen: the discounted item of the day, the packs of the chapter and of Sundays, and the pack ladders.
void PlaceHudOffers();
