#pragma once
// The main panel's buttons for packs on sale, on the left, and for temporary event worlds and the sailing adventure, on the right. Each
// feature places an ITimedOffer, which says what is offered, until when, and what a tap opens. Without it, there is no button.
//
//     TimedOffers::Place(eTimedOffer::AquariumAdventure, this);   // this: an ITimedOffer
#include <array>
#include <string>

#include "engine/scene/Object.h"

enum class eTimedOffer {
    GiftBag, ChapterBag, WeekendPack, ChristmasPack, DailyPopUpPack, SailingAdventure, AquariumAdventure, ChristmasAdventure, LegoLandAdventure, Count,
};

struct TimedOffer {
    // Over: only a reward can still be collected.
    enum class State { Away, Preview, Open, Over } state = State::Away;
    double secondsLeft = 0;
    float discount = 0;
    std::string picture;  // sprite, only for packs; empty: as in the template
    bool isNew = false;   // never opened by the player, so a hand points at the button
};

struct ITimedOffer : Tracked {
    virtual TimedOffer GetOffer() = 0;  // called once a second and after a tap
    virtual void Open() = 0;            // never called during a preview
};

class TimedOffers : public Tracked {
public:
    static void Place(eTimedOffer place, ITimedOffer* offer);
    static std::string TimeLeft(double seconds);  // such as "2d 4h", or "09:41:20" on the last day
    explicit TimedOffers(GameObject& center);
    void Step();  // call it once a second

private:
    static void Show(GameObject& button, eTimedOffer place, const TimedOffer& offer);
    static void ShowWorld(GameObject& button, eTimedOffer place, const TimedOffer& offer);
    static void Open(eTimedOffer place);
    std::array<Ref<GameObject>, size_t(eTimedOffer::Count)> buttons_;
};
