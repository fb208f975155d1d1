#pragma once
// Everything that is visible in one frame, as plain lists: the scene and the canvases fill them, and the renderer draws them. Reuse a frame
// and Clear() it each time, so that its lists keep their memory.
#include <cstdint>
#include <vector>

#include "engine/Math.h"

class Picture;
struct ModelFile;

const Vector3 SunDirection = glm::normalize(Vector3(0.50f, 0.77f, -0.40f));  // points to the sun

// An orthographic view of the world. With a negative nearPlane, it also shows what is behind the camera.
struct CameraView {
    Vector3 position{0, 0, 0};
    Quaternion turn{1, 0, 0, 0};
    float height = 10;  // metres from the lower to the upper edge of the view
    float nearPlane = -100, farPlane = 100;
    float before = 0;  // opacity of the last frame before a cut, which fades out over this view

    // From the world to clip space, for a view with this ratio of width to height.
    Matrix4 Matrix(float aspect) const;
};

// The flat shadow of something that moves. What doesn't move has its shade in its own colours and in the ground's.
struct FlatShadow {
    Vector3 along = -SunDirection;  // direction in which the light goes
    Vector4 plane{0, 1, 0, 0};      // the ground: its normal, and its distance from the origin along the normal
    Vector4 fade{1, 0.9f, 0.8f, 0.7f};  // how dark the shadow is of what is 0, 1, 2 and 3 metres above the ground
    Matrix4 Flat() const;              // projects the world onto the ground, along the light
};

// One model with the current positions of its parts.
struct ModelInstance {
    const ModelFile* model = nullptr;
    Matrix4 world{1};
    const Matrix4* pose = nullptr;  // each part's place relative to the model; null: at rest. Must exist until Draw()
    uint64_t hidden = 0;            // bit n hides part n
    Color tint;                     // multiplies the model's colours; an alpha below 1 fades it
    Vector2 textureOffset{0, 0};    // slides the texture of its belts, in metres
    const Picture* texture = nullptr;  // on its belts; null: the usual marks
    bool gray = false;
    const FlatShadow* shadow = nullptr;  // null: it casts none. Must exist until Draw()
    const ModelFile* caster = nullptr;   // a simpler model with the same parts, which casts the shadow; null: the model itself
};

// The soft round shade under an object. It multiplies the ground's colours, so that overlapping shades have no hard edge.
struct Blob {
    Vector3 position{0, 0, 0};  // of the ground under the object
    Vector2 half{0.3f, 0.3f};   // half the width (x) and depth (z) of the object's foot
    float heading = 0;          // degrees around y
    float strength = 1;
};

// How a quad's texture and colour are combined.
enum class QuadLook : uint8_t {
    Sprite,   // texture times colour
    Text,     // in the quad's colour, as opaque as the glyph covers the pixel; outlines are glyphs of their own on the page
    Gray,     // like Sprite, in shades of grey
    Blurred,  // like Sprite, out of focus
    Add,      // like Sprite, but adds its light to what is behind
};

struct QuadVertex {
    float x = 0, y = 0, z = 0;
    float u = 0, v = 0;           // 0 to 1; v goes down from the texture's top
    uint32_t color = 0xffffffff;  // made by PackColor()
};

uint32_t PackColor(const Color& color);

// Quads in the order in which they are drawn. Neighbours with the same texture, look and clip are drawn together.
class QuadList {
public:
    struct Batch {
        const Picture* texture = nullptr;  // null: plain colour
        QuadLook look = QuadLook::Sprite;
        bool clipped = false;
        Rect clip;  // in the coordinates of the quads; only for the UI
        uint32_t first = 0, count = 0;  // vertices, four for each quad
    };

    void Clear();
    // Clips everything that is added from now on to this rectangle.
    void SetClip(const Rect& clip);
    void ClearClip();
    // Adds quads and returns their vertices: four corners each, in a ring. Fill them before the next call, which may move them.
    QuadVertex* Add(const Picture* texture, QuadLook look, int quads = 1);
    // Adds an upright rectangle of the UI. `uv` counts from the texture's top left corner.
    void AddRect(const Picture* texture, QuadLook look, const Rect& place, const Rect& uv, uint32_t color);

    // Moves batches of the same kind together, unless something that they touch is drawn between them: a hundred signs then cost as much as one.
    void Join();

    const std::vector<QuadVertex>& Vertices() const { return vertices_; }
    const std::vector<Batch>& Batches() const { return batches_; }

private:
    std::vector<QuadVertex> vertices_;
    std::vector<Batch> batches_;
    bool clipped_ = false;
    Rect clip_;
};

// Linear light, 0 to 1: from a cool sky, from the warmer ground, and from the sun. The defaults are noon, in which a sunlit top shows its own colour.
struct WorldLight {
    Vector3 sky{0.56f, 0.59f, 0.64f}, ground{0.60f, 0.49f, 0.43f}, sun{0.60f, 0.55f, 0.45f};
    Vector3 SunlitWhite() const;  // how the screen shows a white object in the sun
};

struct WorldFrame {
    CameraView camera;
    WorldLight light;
    Color background{0.08f, 0.67f, 0.74f, 1};  // where nothing is drawn
    float time = 0;                            // seconds; moves the water
    Rect shown{0, 0, 1, 1};                    // part of the view that is drawn, 0 to 1, from its lower left corner
    std::vector<ModelInstance> models;
    std::vector<Blob> blobs;
    QuadList quads;  // sprites, texts and particles in the world, in drawing order; models can hide them

    void Clear();
    Rect ShownPixels(int width, int height) const;  // `shown` in whole pixels, with a small margin
    // Adds a quad that faces the camera and is turned by `degrees` on the screen. Its size is in metres.
    void AddBillboard(const Picture* texture, QuadLook look, const Vector3& center, Vector2 size, const Rect& uv, uint32_t color,
                      float degrees = 0);
    // Adds a quad in any position: `x` and `y` lead from its centre to its right and upper edge.
    void AddQuad(const Picture* texture, QuadLook look, const Vector3& center, const Vector3& x, const Vector3& y, const Rect& uv, uint32_t color);
};

struct UiFrame {
    Rect area{0, 0, 720, 1280};  // part of the design that fills the screen; y points up
    QuadList quads;              // back to front; z isn't used
    std::vector<Rect> solid;     // parts of the area that hide everything behind them

    // The part of the screen, 0 to 1, that remains when solid parts have cut off its sides: outside of it, the UI hides the world. Empty
    // when nothing remains.
    Rect Open() const;
};
