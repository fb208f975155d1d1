#pragma once
// On a panel's title: the ribbon behind it is as wide as the text needs, and the text's outline suits the ribbon's colour.
#include "engine/ui/Widget.h"
#include "framework/ui/widgets/FromFirstSight.h"

class WidensRibbon : public FromFirstSight {
    LISTED
public:
    void LateUpdate() override;

private:
    Ref<Image> ribbon_;
    float narrowest_ = 360, widest_ = 500;
    std::string text_, sprite_;  // that it suits now
};
