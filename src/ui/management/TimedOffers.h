#pragma once
// The buttons of the main screen that come and go: packs on sale at the left, worlds that are open for a while at the right. What is
// offered, until when and where it leads is said by the feature behind each place; without one its button stays away.
//
//     TimedOffers::Place(eTimedOffer::Aquarium, this);   // an ITimedOffer
#include <array>
#include <string>

#include "engine/scene/Object.h"

enum class eTimedOffer {
    GiftBag, ChapterBag, WeekendPack, ChristmasPack, DailyPopUpPack, SailingAdventure, AquariumAdventure, ChristmasAdventure, LegoLandAdventure, Count,
};

struct TimedOffer {
    enum class State { Away, Preview, Open, Over } state = State::Away;  // over: only its reward still waits
    double secondsLeft = 0;
    float discount = 0;
    std::string picture;  // empty keeps the template's
    bool isNew = false;   // the player has never been there: a hand shows the way
};

struct ITimedOffer : Tracked {
    virtual TimedOffer GetOffer() = 0;  // once a second
    virtual void Open() = 0;            // never in a preview
};

class TimedOffers : public Tracked {
public:
    static void Place(eTimedOffer place, ITimedOffer* offer);
    static std::string TimeLeft(double seconds);  // "2d 4h", or "09:41:20" on the last day
    explicit TimedOffers(GameObject& center);
    void Step();  // once a second

private:
    static void Show(GameObject& button, eTimedOffer place, const TimedOffer& offer);
    static void ShowWorld(GameObject& button, eTimedOffer place, const TimedOffer& offer);
    static void Open(eTimedOffer place);
    std::array<Ref<GameObject>, size_t(eTimedOffer::Count)> buttons_;
};
