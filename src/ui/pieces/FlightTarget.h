#pragma once
// On the picture of a counter: what the player was given flies there from anywhere, and the counter's capsule bumps when it
// lands. Where the money is booked doesn't matter; what shall count up then goes into landed.
//
//     if (FlightTarget* coins = FlightTarget::Of(ePropId::Money)) coins->Fly(button->Object()->Position(), 15, {this, &X::Refresh});
#include "engine/ui/Widget.h"
#include "ui/pieces/Winnings.h"

class FlightTarget : public Component {
    REFLECTED
public:
    // The counter of this kind that appeared last and can be seen; none while its bar is hidden.
    static FlightTarget* Of(ePropId kind);
    // Pictures leave one after another from a place of the interface; if none is given, from where the player taps just now, or else
    // from its middle. They take turns through the given ones, or look like the counter's own. landed runs once, when the last has
    // arrived; never when the bar goes before.
    void Fly(Vector3 from = {0, 0, 0}, int count = 15, Callback<void()> onLanded = {}, std::vector<std::string> pictures = {}, Winnings what = {});
    static void Bring(Winnings what, Vector3 from = {0, 0, 0}, int count = 15);  // to their own counter, if one is there
    // The other way round: what he pays with flies from its counter into what he gets.
    void Pay(GameObject& goods, int count = 8);
    void SetKind(ePropId kind) { kind_ = kind; }
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine CreateResourceEffect(Vector3 from, int count, Callback<void()> onLanded, std::vector<std::string> pictures, Winnings what);
    bool IsHidden() const;
    std::string Picture() const;
    void CreateCoinAnim(Vector3 from, const std::string& picture, GameObject& to, GameObject& capsule, float delay = 0);
    ePropId kind_ = ePropId::Money;
    std::string flies_;      // the picture of what comes here, where a button's own shows something else
    Ref<GameObject> bumps_;  // the capsule; the picture itself if there is none
};
