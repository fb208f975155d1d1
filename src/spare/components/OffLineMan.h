#pragma once
// A character on a panel, made of three sprites. It fades with the panel.
#include "framework/ui/PanelRules.h"
#include "framework/ui/PanelView.h"

class WorldSprite;

class OffLineMan : public PanelView, public CFramework::IFadesWithPanel {
    REFLECTED
public:
    void SetOrderLayer(int layerOrder);  // draws the body and the right side in front of the left side
    void AnimAlpha(float from, float to, float sec) override;

private:
    Part<WorldSprite> Left{this, "Left"};
    Part<WorldSprite> Body{this, "Body"};
    Part<WorldSprite> Right{this, "Right"};
};
