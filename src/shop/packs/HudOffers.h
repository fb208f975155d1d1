#pragma once
// The packs that wait at the side of the main screen: the one cheaper thing of the day, the chapter's pack, Sunday's, and the ladder.
void PlaceHudOffers();
