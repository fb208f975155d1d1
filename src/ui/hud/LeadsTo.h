#pragma once
// On a button: opens the panel that its template names, as in <MenuButton name="ShopBtn" panel="ShopPanel">. A panel that the
// game doesn't have yet is announced instead.
#include "engine/scene/Object.h"

class LeadsTo : public Component {
    LISTED
public:
    void Awake() override;

private:
    void Go();
    std::string panel_;
};
