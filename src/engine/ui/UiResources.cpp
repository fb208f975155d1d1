#include "engine/ui/UiResources.h"

#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/text/FontSet.h"

UiResources& UiResources::Get() { return Context::Of<UiResources>(); }

const SpriteSheet& UiResources::Sheet() {
    if (!std::exchange(loaded_, true) && !Assets::ContentFolder().empty()) sheet_.Load(Assets::ContentFolder());
    return sheet_;
}

bool UiResources::HasSprite(const std::string& name) { return Sheet().Find(name) != nullptr; }

const Sprite* UiResources::FindSprite(const std::string& name) {
    const Sprite* found = direction == TextDirection::RightToLeft ? Sheet().Find(name + "_rtl") : nullptr;
    if (!found) found = Sheet().Find(name);
    if (!found && missing_.insert(name).second) Log::Error("there is no sprite '{}'", name);
    return found;
}

Typesetter& UiResources::Letters() {
    if (!letters_) letters_ = std::make_unique<Typesetter>(FontSet::Read(Assets::PathOf("Font", "fonts")));
    return *letters_;
}
