#pragma once
// The head of the strip below a world's top bar: how far the player has climbed its pass, and the gift that waits there. All of it
// leads to the pass. The template EventStrip has it; what else a world shows, tasks or a handle, hangs below.
//
//     <EventStrip name="BattlePass" look="park"/>          <!-- in the top bar, below "Top/Currency" -->
//     strip->ShowLevel(12, 20);                             // ten stars, from 11 on filled anew
//     strip->ShowProgress(model.Coins(), next->Target());
//     strip->ShowGift(model.CanClaim());
//     strip->ShowTime(seconds);                             // once a second
//     strip->OnTap.Add({this, &ReefTopPanel::OpenPass});
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"

class AnimateSlider;

class EventStrip : public Component {
    LISTED
public:
    void Awake() override;
    void ShowLevel(int level, int last);
    void ShowProgress(const BigInteger& has, const BigInteger& target);
    void ShowGift(bool isWaiting);
    void ShowTime(double seconds);  // red on the last day; without a time there is no clock
    void PointAt(bool isPointed);   // the hand of a lesson
    Signal<> OnTap;

private:
    void PopStar(int index);
    GameObject* Part(std::string_view path) const;
    std::string look_ = "park", star_ = "star", empty_;  // the world's colour; a star, and its place if that isn't the colour's own
    bool hasCount_ = true;                               // "12/20" behind the stars
    int level_ = -1;
};
