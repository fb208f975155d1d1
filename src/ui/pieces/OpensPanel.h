#pragma once
// On a button: opens the panel that its template names, as in <MenuButton name="ShopBtn" panel="ShopPanel">.
#include "engine/scene/Object.h"

class OpensPanel : public Component {
    REFLECTED
public:
    static void Open(const std::string& panel);
    void Awake() override;

private:
    std::string panel_;
};
