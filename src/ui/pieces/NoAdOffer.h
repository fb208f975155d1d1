#pragma once
// The strip below a dialog with a video: the game without ads. It shows while that is on sale and the player hasn't got it.
// Template: NoAdStrip.
#include "engine/scene/Object.h"

class NoAdOffer : public Component {
    REFLECTED
public:
    void Awake() override;
    void SetWanted(bool on);  // whether this dialog offers it now
    static bool IsOnSale();

private:
    void Refresh();
    void Open();
    bool isWanted_ = true;
};
