#include "engine/ui/UiPainter.h"

#include "engine/platform/Device.h"
#include "engine/render/Picture.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/UiOrder.h"
#include "engine/ui/UiPictures.h"
#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"

namespace {
// A widget's own units in the frame: its pivot and where its x and y lead.
struct Base {
    Vector2 origin, x, y;
    Vector2 At(float px, float py) const { return origin + x * px + y * py; }
    bool IsUpright() const { return x.y == 0 && y.x == 0; }
};

struct Inherited {
    float alpha = 1;
    float lower = 0;  // what stands on a pressed button is drawn lower
};
}  // namespace

struct UiPainter::Impl {
    std::unordered_map<std::string, const Picture*> textures;
    std::vector<GlyphQuad> letters;
    QuadList* quads = nullptr;
    Vector2 middle;
    float perUnit = 1, pixels = 1;

    Base BaseOf(const GameObject& object, float lower) const {
        Vector3 o = object.ToWorld({0, 0, 0});
        Vector3 x = object.ToWorld({1, 0, 0}) - o, y = object.ToWorld({0, 1, 0}) - o;
        return {Vector2(o) / perUnit + middle - Vector2(0, lower), Vector2(x) / perUnit, Vector2(y) / perUnit};
    }

    void Quad(const Picture* texture, QuadLook look, const Base& base, const Rect& place, const Rect& uv, uint32_t color) {
        QuadVertex* v = quads->Add(texture, look);
        Vector2 corners[4] = {base.At(place.x, place.y), base.At(place.x, place.YMax()), base.At(place.XMax(), place.YMax()), base.At(place.XMax(), place.y)};
        float u[4] = {uv.x, uv.x, uv.XMax(), uv.XMax()}, w[4] = {uv.YMax(), uv.y, uv.y, uv.YMax()};
        for (int i = 0; i < 4; ++i) v[i] = {corners[i].x, corners[i].y, 0, u[i], w[i], color};
    }

    static QuadLook LookOf(const Graphic& g) {
        switch (g.GetEffect()) {
            case Graphic::Effect::Grey:
            case Graphic::Effect::GreyFaded: return QuadLook::Gray;
            case Graphic::Effect::Blurred: return QuadLook::Blurred;
            default: return QuadLook::Sprite;
        }
    }

    void Draw(const Image& image, const Base& base, uint32_t color) {
        Rect rect = image.Object()->Rect()->Local();
        const Sprite* sprite = image.GetSprite();
        if (!sprite) {
            // An empty picture is a plain plate; a missing one is a plate with its name.
            Quad(nullptr, QuadLook::Sprite, base, rect, {}, color);
            if (!image.SpriteName().empty()) Name(image.SpriteName(), base, rect);
            return;
        }
        const Picture* page = UiPictures::Get().Sprites(sprite->page);
        if (image.preserveAspect_ && sprite->size.x > 0 && sprite->size.y > 0) {
            float scale = std::min(rect.width / sprite->size.x, rect.height / sprite->size.y);
            Vector2 size = sprite->size * scale, center = rect.Center();
            rect = {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
        }
        SpritePiece pieces[9];
        int count = SpriteSheet::Slice(*sprite, {rect.width, rect.height}, pieces);
        // A filled picture shows only the part of each piece that lies in the filled part of the whole.
        Rect shown{-1e6f, -1e6f, 2e6f, 2e6f};
        if (image.draw_ == Image::Draw::Filled && image.fill_ != Image::Fill::Radial) {
            float part = image.fillAmount_;
            shown = {0, 0, rect.width, rect.height};
            Image::Fill from = image.fill_;
            if (image.Object()->Rect()->MirrorsChildren() && from <= Image::Fill::Right) from = from == Image::Fill::Left ? Image::Fill::Right : Image::Fill::Left;
            switch (from) {
                case Image::Fill::Left: shown.width *= part; break;
                case Image::Fill::Right: shown.x = rect.width * (1 - part), shown.width *= part; break;
                case Image::Fill::Bottom: shown.height *= part; break;
                default: shown.y = rect.height * (1 - part), shown.height *= part; break;
            }
        }
        if (image.draw_ == Image::Draw::Filled && image.fill_ == Image::Fill::Radial && image.fillAmount_ < 1) {
            Pie(page, LookOf(image), base, rect, sprite->uv, image.fillAmount_, color);
            return;
        }
        for (int i = 0; i < count; ++i) {
            Rect at = pieces[i].at, uv = pieces[i].uv;
            float left = std::max(at.x, shown.x), right = std::min(at.XMax(), shown.XMax());
            float low = std::max(at.y, shown.y), high = std::min(at.YMax(), shown.YMax());
            if (right <= left || high <= low) continue;
            Rect cut{uv.x + uv.width * (left - at.x) / at.width, uv.y + uv.height * (at.YMax() - high) / at.height,
                     uv.width * (right - left) / at.width, uv.height * (high - low) / at.height};
            Quad(page, LookOf(image), base, {rect.x + left, rect.y + low, right - left, high - low}, cut, color);
        }
    }

    // The part of a picture from 12 o'clock on, clockwise: triangles from the middle to the edge.
    void Pie(const Picture* page, QuadLook look, const Base& base, const Rect& rect, const Rect& uv, float part, uint32_t color) {
        auto edge = [](float turn) {  // a point of the unit square's rim, -1 to 1
            float angle = turn * 2 * Math::Pi;
            Vector2 d(std::sin(angle), std::cos(angle));
            return d / std::max(std::abs(d.x), std::abs(d.y));
        };
        auto vertex = [&](Vector2 p) {
            Vector2 at = base.At(rect.Center().x + p.x * rect.width / 2, rect.Center().y + p.y * rect.height / 2);
            return QuadVertex{at.x, at.y, 0, uv.x + uv.width * (p.x + 1) / 2, uv.y + uv.height * (1 - p.y) / 2, color};
        };
        for (float from = 0; from < part;) {
            float to = std::min(part, (std::floor(from * 8 + 1.0001f)) / 8);
            QuadVertex* v = quads->Add(page, look);
            v[0] = v[3] = vertex({0, 0});
            v[1] = vertex(edge(from));
            v[2] = vertex(edge(to));
            from = to;
        }
    }

    void Name(const std::string& name, const Base& base, const Rect& rect) {
        TextStyle style;
        style.size = 20;
        style.align = TextAlign::Center;
        style.anchor = TextAnchor::Middle;
        style.fit = TextFit::Shrink;
        style.minSize = 8;
        style.color = {0.08f, 0.27f, 0.36f, 1};
        Letters(*UiResources::Get().Letters().Lay(name, style, {rect.width, rect.height}), style, base, rect, 1, -1);
    }

    void Letters(const TextLayout& layout, const TextStyle& style, const Base& base, const Rect& rect, float alpha, int visible) {
        letters.clear();
        // In steps: a text that pops up is stretched, as glyphs of a new size in every frame would cost much and tremble.
        float scale = std::exp2(std::round(std::log2(std::max(glm::length(base.y), 0.01f)) * 2) / 2);
        UiResources::Get().Letters().Quads(layout, style, pixels * scale, letters);
        // An upright text begins on a whole pixel, which keeps it sharp.
        Base at = base;
        if (base.IsUpright()) {
            Vector2 corner = base.At(rect.x, rect.y) * pixels;
            at.origin += (glm::round(corner) - corner) / pixels;
        }
        constexpr float page = 1.0f / GlyphAtlas::PageSize;
        for (const GlyphQuad& q : letters) {
            if (visible >= 0 && int(q.letter) >= visible) continue;
            Color color = q.color;
            color.a *= alpha;
            Quad(UiPictures::Get().Glyphs(q.page), QuadLook::Text, at, {rect.x + q.place.x, rect.y + q.place.y, q.place.width, q.place.height},
                 {q.x * page, q.y * page, q.width * page, q.height * page}, PackColor(color));
        }
    }

    void Draw(const Text& text, const Base& base, float alpha) {
        if (text.text_.empty()) return;
        Letters(text.Laid(), text.Style(), base, text.Object()->Rect()->Local(), alpha, text.visibleLetters_);
    }

    void Walk(const GameObject& object, const Canvas& canvas, Inherited in) {
        if (!object.ActiveSelf() || !object.Rect()) return;
        if (&object != canvas.Object())
            if (const Canvas* other = object.Get<Canvas>(); other && other->Enabled()) return;
        if (const CanvasGroup* group = object.Get<CanvasGroup>()) in.alpha *= group->Alpha();
        if (in.alpha <= 0.002f) return;
        bool masked = object.Get<RectMask>() != nullptr;
        std::optional<Rect> before = clip;
        if (masked) {
            auto corners = object.Rect()->WorldCorners();
            Vector2 low = Vector2(corners[0]) / perUnit + middle, high = Vector2(corners[2]) / perUnit + middle;
            if (before) low = glm::max(low, Vector2(before->x, before->y)), high = glm::min(high, Vector2(before->XMax(), before->YMax()));
            if (high.x <= low.x || high.y <= low.y) return;
            clip = Rect{low.x, low.y, high.x - low.x, high.y - low.y};
            quads->SetClip(*clip);
        }
        for (Component* c : object.Components()) {
            if (!c->Enabled() || !c->Type().Is(Graphic::StaticType())) continue;
            const Graphic& graphic = static_cast<const Graphic&>(*c);
            Color color = graphic.Color();
            color.a *= graphic.GetEffect() == Graphic::Effect::GreyFaded ? in.alpha * 0.6f : in.alpha;
            if (color.a <= 0.002f) continue;
            Base base = BaseOf(object, in.lower);
            if (c->Type().Is(Image::StaticType()))
                Draw(static_cast<const Image&>(graphic), base, PackColor(color));
            else if (c->Type().Is(Text::StaticType()))
                Draw(static_cast<const Text&>(graphic), base, in.alpha);
            else if (c->Type().Is(RawImage::StaticType()))
                Draw(static_cast<const RawImage&>(graphic), base, PackColor(color));
        }
        if (const Selectable* pressed = object.Get<Selectable>()) in.lower += pressed->PressDepth();
        for (int i = 0; i < object.ChildCount(); ++i) Walk(*object.Child(i), canvas, in);
        if (masked) {
            clip = before;
            if (clip)
                quads->SetClip(*clip);
            else
                quads->ClearClip();
        }
    }

    void Draw(const RawImage& image, const Base& base, uint32_t color) {
        Rect rect = image.Object()->Rect()->Local(), uv = image.uv_;
        if (auto found = textures.find(image.texture_); found != textures.end()) return Quad(found->second, LookOf(image), base, rect, uv, color);
        const Sprite* sprite = image.texture_.empty() ? nullptr : UiResources::Get().FindSprite(image.texture_);
        if (!sprite) {
            Quad(nullptr, QuadLook::Sprite, base, rect, {}, color);
            if (!image.texture_.empty()) Name(image.texture_, base, rect);
            return;
        }
        // A sprite repeats beyond its edges: stripes run through a bar. On its page others lie there, so each round is a piece.
        constexpr float MostRounds = 64;
        uv.x -= std::floor(uv.x), uv.y -= std::floor(uv.y);
        if (!(uv.width > 0 && uv.height > 0 && uv.width <= MostRounds && uv.height <= MostRounds)) uv = {0, 0, 1, 1};
        const Picture* page = UiPictures::Get().Sprites(sprite->page);
        for (float y = 0; y < uv.YMax(); ++y)
            for (float x = 0; x < uv.XMax(); ++x) {
                float left = std::max(x, uv.x), right = std::min(x + 1, uv.XMax()), top = std::max(y, uv.y), low = std::min(y + 1, uv.YMax());
                if (right <= left || low <= top) continue;
                Rect at{rect.x + rect.width * (left - uv.x) / uv.width, rect.y + rect.height * (uv.YMax() - low) / uv.height, rect.width * (right - left) / uv.width,
                        rect.height * (low - top) / uv.height};
                const Rect& whole = sprite->uv;
                Quad(page, LookOf(image), base, at,
                     {whole.x + whole.width * (left - x), whole.y + whole.height * (top - y), whole.width * (right - left), whole.height * (low - top)}, color);
            }
    }

    std::optional<Rect> clip;
};

UiPainter::UiPainter() : impl_(std::make_unique<Impl>()) {}
UiPainter::~UiPainter() = default;

void UiPainter::SetTexture(const std::string& name, const Picture* picture) {
    if (picture)
        impl_->textures[name] = picture;
    else
        impl_->textures.erase(name);
}

void UiPainter::Paint(UiFrame& frame) {
    Impl& i = *impl_;
    Vector2 units = Canvas::ScreenUnits();
    frame.area = {0, 0, units.x, units.y};
    frame.quads.Clear();
    i.quads = &frame.quads;
    i.middle = units / 2.0f;
    i.perUnit = Canvas::WorldPerUnit();
    i.pixels = Device::ScreenSize().y / units.y;
    i.clip.reset();
    for (const UiOrder::Sheet& sheet : UiOrder::Sheets()) {
        Inherited in;
        for (const GameObject* o = sheet.canvas->Object()->Parent(); o; o = o->Parent())
            if (const CanvasGroup* group = o->Get<CanvasGroup>()) in.alpha *= group->Alpha();
        i.Walk(*sheet.canvas->Object(), *sheet.canvas, in);
    }
}
