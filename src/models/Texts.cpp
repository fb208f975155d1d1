#include "models/Texts.h"

#include "engine/assets/Template.h"

std::string InColor(std::string_view name, const std::string& text) {
    Color color;
    if (!Style::FindColor(name, color)) return text;
    auto part = [](float value) { return int(std::lround(value * 255)); };
    return fmt::format("<color=#{:02X}{:02X}{:02X}>{}</color>", part(color.r), part(color.g), part(color.b), text);
}
