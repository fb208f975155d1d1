#pragma once
// On a picture or text that has a holiday look besides its usual one. It wears that in chapters of a limited time.
// No place holds one today.
#include "engine/ui/Widget.h"

class ChristmasThemeColorCom : public Component {
    LISTED
public:
    enum class eChristmasSpriteType { normal, leftRightBtn, managerNode, colorOfDetail, colorOfScrollRect, colorOfText };
    void Awake() override;

private:
    void UpdateThemeColor();
    std::string originSprite, christmasSprite;
    Color color_Ori, color_Chri;
    eChristmasSpriteType spriteType = eChristmasSpriteType::normal;
};
