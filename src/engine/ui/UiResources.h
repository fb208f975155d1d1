#pragma once
// What all widgets draw with: the sprite sheet, the fonts, and the writing direction of the player's language.
#include <memory>
#include <set>
#include <string>

#include "engine/assets/SpriteSheet.h"
#include "engine/text/TextLayout.h"

class UiResources {
public:
    static UiResources& Get();
    // None, and a log line, when it is missing. Right-to-left languages see NAME_rtl where there is such a sprite.
    const Sprite* FindSprite(const std::string& name);
    bool HasSprite(const std::string& name);
    Typesetter& Letters();
    const SpriteSheet& Sheet();

    TextDirection direction = TextDirection::LeftToRight;

private:
    bool loaded_ = false;
    SpriteSheet sheet_;
    std::set<std::string> missing_;  // each is logged once, however often it is drawn
    std::unique_ptr<Typesetter> letters_;
};
