#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"

FIELDS_OF(Graphic, Component, color_, takesTouches_, effect_)
FIELDS_OF(Image, Graphic, sprite_, draw_, fill_, fillAmount_, preserveAspect_)
FIELDS_OF(Panel, Image)
FIELDS_OF(RawImage, Graphic, texture_, uv_)
FIELDS_OF(HoleShade, Graphic, softness_, roundness_, letsThrough_)
FIELDS_OF(Text, Graphic, text_, fontSize_, minSize_, bold_, wrap_, tabular_, maxLines_, align_, verticalAlign_, lineHeight_, outline_,
          outlineColor_, outlineDrop_, textKey_, displayOrder_)

// ---------------------------------------------------------------- images
void Image::SetSprite(std::string name) {
    if (sprite_ == name) return;
    sprite_ = std::move(name);
    searched_ = false;
}

const Sprite* Image::GetSprite() const {
    if (!searched_) {
        found_ = sprite_.empty() ? nullptr : UiResources::Get().FindSprite(sprite_);
        searched_ = true;
    }
    return found_;
}

void Image::SetNativeSize() {
    if (const Sprite* sprite = GetSprite()) Object()->MakeRect()->SetSize(sprite->size);
}

// ---------------------------------------------------------------- holes
void HoleShade::SetRound(Vector2 center, float radius) {
    radius = std::max(0.0f, radius);
    hole_ = {center, Vector2(radius), radius};
}

void HoleShade::SetRectangle(const ::Rect& hole) {
    Vector2 half = glm::max(Vector2(hole.width, hole.height) / 2.0f, Vector2(0));
    hole_ = {hole.Center(), half, std::min({roundness_, half.x, half.y})};
}

void HoleShade::Close() { hole_.half = {0, 0}; }

HoleShade::Hole HoleShade::Hole::Lerp(const Hole& other, float way) const {
    return {glm::mix(middle, other.middle, way), glm::mix(half, other.half, way), glm::mix(corner, other.corner, way)};
}

bool HoleShade::IsSolidAt(Vector2 world) const {
    if (!letsThrough_ || !HasHole()) return true;
    Vector2 from = glm::abs(Vector2(Object()->ToLocal({world, Object()->Position().z})) - hole_.middle);
    return glm::length(glm::max(from - hole_.half + hole_.corner, Vector2(0))) > hole_.corner || from.x > hole_.half.x || from.y > hole_.half.y;
}

// ---------------------------------------------------------------- texts
namespace {
struct Translation {
    std::string (*translate)(const std::string&) = nullptr;
};
}  // namespace

void Text::SetTranslator(std::string (*translate)(const std::string&)) { Context::Of<Translation>().translate = translate; }

std::string Text::Translate(const std::string& key) {
    auto translate = Context::Of<Translation>().translate;
    return translate ? translate(key) : key;
}

// Most texts have a fixed size. Only the others change the layout around them.
static void LetterSizeChanged(GameObject& text) {
    Vector2 size = text.Rect() ? text.Rect()->Size() : Vector2(0, 0);
    Layout::Changed(text);
    if ((size.x == 0 || size.y == 0) && text.Parent()) Layout::Changed(*text.Parent());
}

void Text::TranslateAll() {
    for (Text* text : Scenes::FindAll<Text>(true))
        if (!text->textKey_.empty()) {
            text->text_ = "@" + text->textKey_;
            text->OnFieldsSet();
            LetterSizeChanged(*text->Object());
        }
}

void Text::Awake() { OnFieldsSet(); }

void Text::OnFieldsSet() {
    layout_.reset();
    if (!text_.starts_with('@')) return;
    textKey_ = text_.substr(1);
    text_ = Translate(textKey_);
}

void Text::SetText(std::string text) {
    textKey_.clear();
    if (text_ == text) return;
    text_ = std::move(text);
    layout_.reset();
    LetterSizeChanged(*Object());
}

void Text::SetFontSize(float size) {
    if (fontSize_ == size) return;
    fontSize_ = size;
    layout_.reset();
    LetterSizeChanged(*Object());
}

void Text::SetOutline(::Color color, float width) {
    outlineColor_ = color;
    outline_ = width;
}

TextStyle Text::Style() const {
    TextStyle style;
    style.size = fontSize_;
    style.minSize = minSize_;
    style.bold = bold_;
    style.tabular = tabular_;
    style.wrap = wrap_;
    style.maxLines = maxLines_;
    style.lineHeight = lineHeight_;
    style.fit = maxLines_ > 1 ? TextFit::ShrinkThenWrap : TextFit::Shrink;
    style.align = align_ == Align::Left ? TextAlign::Start : align_ == Align::Right ? TextAlign::End : TextAlign::Center;
    style.anchor = verticalAlign_ == VerticalAlign::Top ? TextAnchor::Top : verticalAlign_ == VerticalAlign::Bottom ? TextAnchor::Bottom : TextAnchor::Middle;
    style.color = color_;
    style.outline = outline_;
    style.outlineColor = outlineColor_;
    style.outlineDrop = outlineDrop_;
    style.direction = displayOrder_ ? TextDirection::DisplayOrder : UiResources::Get().direction;
    return style;
}

const TextLayout& Text::GetLayout() const {
    Rect rect = Object()->Rect()->Local();
    Vector2 box(rect.width, rect.height);
    if (!layout_ || layoutBox_ != box) {
        layout_ = UiResources::Get().Letters().LayOut(text_, Style(), box);
        layoutBox_ = box;
    }
    return *layout_;
}

Vector2 Text::Preferred() const {
    const UiRect* rect = Object()->Rect();
    return UiResources::Get().Letters().Measure(text_, Style(), wrap_ && rect ? rect->Size().x : 0);
}
