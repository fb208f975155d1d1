#pragma once
// For a button: opens the panel that the template names, as in <QuietButton name="SetBtn" panel="SettingsPanel">.
#include "engine/scene/Object.h"

class OpensPanel : public Component {
    REFLECTED
public:
    static void Open(const std::string& panel);
    void Awake() override;

private:
    std::string panel_;
};
