#pragma once
// The strip below a dialog with a video: it offers the game without ads. It is hidden if the player has that game or can't buy it yet.
// Template: NoAdStrip.
#include "engine/scene/Object.h"

class NoAdOffer : public Component {
    REFLECTED
public:
    void Awake() override;
    void SetWanted(bool on);  // whether this dialog wants to show the offer now
    static bool IsOnSale();

private:
    void Refresh();
    void Open();
    bool isWanted_ = true;
};
