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
    // Null when it is missing, which is logged once. In right-to-left languages, the sprite NAME_rtl is used where it exists.
    const Sprite* FindSprite(const std::string& name);
    bool HasSprite(const std::string& name);
    Typesetter& Letters();
    const SpriteSheet& Sheet();

    TextDirection direction = TextDirection::LeftToRight;

private:
    bool loaded_ = false;
    SpriteSheet sheet_;
    std::set<std::string> missing_;  // names that were already logged
    std::unique_ptr<Typesetter> letters_;
};
