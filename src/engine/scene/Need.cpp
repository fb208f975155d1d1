#include "engine/scene/Need.h"

void ThrowMissing(const GameObject* root, std::string_view type, std::string_view path) {
    throw MissingPart(fmt::format("{} has no {} at '{}'", root ? root->Path() : "nothing", type, path));
}
