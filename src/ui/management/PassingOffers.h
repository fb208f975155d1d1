#pragma once
// The buttons of the main screen that come and go: packs on sale at the left, worlds that are open for a while at the right. What is
// offered, until when and where it leads is said by the feature behind each place; without one its button stays away.
//
//     PassingOffers::Place(ePassing::Aquarium, this);   // an IPassingOffer
#include <array>
#include <string>

#include "engine/scene/Object.h"

enum class ePassing {
    GiftBag, ChapterBag, WeekendPack, ChristmasPack, DailyPopUpPack, SailingAdventure, AquariumAdventure, ChristmasAdventure, LegoLandAdventure, Count,
};

struct PassingOffer {
    enum class State { Away, Preview, Open, Over } state = State::Away;  // over: only its reward still waits
    double secondsLeft = 0;
    float discount = 0;
    std::string picture;  // empty keeps the template's
    bool isNew = false;   // the player has never been there: a hand shows the way
};

struct IPassingOffer : Tracked {
    virtual PassingOffer Look() = 0;  // once a second
    virtual void Open() = 0;          // never in a preview
};

class PassingOffers : public Tracked {
public:
    static void Place(ePassing place, IPassingOffer* offer);
    static std::string TimeLeft(double seconds);  // "2d 4h", or "09:41:20" on the last day
    explicit PassingOffers(GameObject& center);
    void Step();  // once a second

private:
    static void Show(GameObject& button, ePassing place, const PassingOffer& offer);
    static void ShowWorld(GameObject& button, ePassing place, const PassingOffer& offer);
    static void Open(ePassing place);
    std::array<Ref<GameObject>, size_t(ePassing::Count)> buttons_;
};
