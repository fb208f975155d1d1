#pragma once
// What is to be seen in one frame, as plain lists: the scene and the canvases fill them, the renderer draws them.
// Keep a frame and Clear() it each time, so that its lists keep their memory.
#include <cstdint>
#include <vector>

#include "engine/Math.h"

class Picture;
struct ModelFile;

const Vector3 SunDirection = glm::normalize(Vector3(0.50f, 0.77f, -0.40f));  // towards the one sun

// An orthographic view of the world. Near may be negative: it then also sees what stands behind the camera.
struct CameraView {
    Vector3 position{0, 0, 0};
    Quaternion turn{1, 0, 0, 0};
    float height = 10;  // metres from the lower to the upper edge of the picture
    float nearPlane = -100, farPlane = 100;
    float before = 0;  // how much of what was seen before the last cut still shines through

    // World to clip space for a picture of this shape (width / height).
    Matrix4 Matrix(float aspect) const;
};

// The flat shadow of something that moves: what stands still has its shade in its colours, and in the ground's.
struct FlatShadow {
    Vector3 along = -SunDirection;  // where the light goes
    Vector4 plane{0, 1, 0, 0};      // the ground: its normal, and how far along that it lies
    Vector4 fade{1, 0.9f, 0.8f, 0.7f};  // how dark what is 0, 1, 2 and 3 metres above the ground makes it
    Matrix4 Flat() const;              // lays the world on the ground, along the light
};

// One model, wherever its parts are now.
struct ModelInstance {
    const ModelFile* model = nullptr;
    Matrix4 world{1};
    const Matrix4* pose = nullptr;  // place of each part relative to the model; null: as at rest. Must live until Draw
    uint64_t hidden = 0;            // bit n set: part n is not drawn
    Color tint;                     // multiplies its colours; alpha below 1 fades it
    Vector2 textureOffset{0, 0};    // slides the texture of a belt, in metres
    const Picture* texture = nullptr;  // of its belt; null: the usual marks
    bool gray = false;
    const FlatShadow* shadow = nullptr;  // none: it throws none. Must live until Draw
    const ModelFile* caster = nullptr;   // of the same parts, but simpler, for its shadow; null: the model itself
};

// The soft round shade under a thing. Multiplies the ground, never adds up to a hard edge.
struct Blob {
    Vector3 position{0, 0, 0};  // of the ground under the thing
    Vector2 half{0.3f, 0.3f};   // half the width (x) and depth (z) of the thing's foot
    float heading = 0;          // degrees round y
    float strength = 1;
};

// How a quad's texture and colour become pixels.
enum class QuadLook : uint8_t {
    Sprite,   // texture times colour
    Text,     // a coverage picture: colour, as opaque as the glyph covers. Outlines are glyphs of their own in the page
    Gray,     // as Sprite, without its hues
    Blurred,  // as Sprite, out of focus
    Add,      // as Sprite, adds light to what is behind
};

struct QuadVertex {
    float x = 0, y = 0, z = 0;
    float u = 0, v = 0;           // 0..1, v down from the picture's top
    uint32_t color = 0xffffffff;  // see PackColor
};

uint32_t PackColor(const Color& color);

// Quads in the order in which they are drawn. Neighbours of one kind are drawn together.
class QuadList {
public:
    struct Batch {
        const Picture* texture = nullptr;  // null: plain colour
        QuadLook look = QuadLook::Sprite;
        bool clipped = false;
        Rect clip;  // in the coordinates of the quads; UI only
        uint32_t first = 0, count = 0;  // vertices, four to a quad
    };

    void Clear();
    // Everything added from now on is cut to this rectangle.
    void SetClip(const Rect& clip);
    void ClearClip();
    // Room for so many quads, to be filled at once: four corners each, in a ring.
    QuadVertex* Add(const Picture* texture, QuadLook look, int quads = 1);
    // An upright rectangle of the UI. `uv` has its origin at the picture's top left.
    void AddRect(const Picture* texture, QuadLook look, const Rect& place, const Rect& uv, uint32_t color);

    // Draws what looks alike together, as long as nothing that lies between is touched: a hundred signs cost as much as one.
    void Join();

    const std::vector<QuadVertex>& Vertices() const { return vertices_; }
    const std::vector<Batch>& Batches() const { return batches_; }

private:
    std::vector<QuadVertex> vertices_;
    std::vector<Batch> batches_;
    bool clipped_ = false;
    Rect clip_;
};

// Linear, 0 to 1. A cool sky, and what the warmer ground throws back; in the noon of the defaults a sunlit top shows its own colour.
struct WorldLight {
    Vector3 sky{0.56f, 0.59f, 0.64f}, ground{0.60f, 0.49f, 0.43f}, sun{0.60f, 0.55f, 0.45f};
    Vector3 SunlitWhite() const;  // what a screen shows of a white thing that lies in the sun
};

struct WorldFrame {
    CameraView camera;
    WorldLight light;
    Color background{0.08f, 0.67f, 0.74f, 1};  // where nothing is drawn
    float time = 0;                            // seconds; moves the water
    Rect shown{0, 0, 1, 1};                    // the part of the picture that is drawn, from its lower left corner
    std::vector<ModelInstance> models;
    std::vector<Blob> blobs;
    QuadList quads;  // sprites, texts and particles that stand in the world, far ones first; models can hide them

    void Clear();
    Rect ShownPixels(int width, int height) const;  // whole ones, and a little more than is shown
    // A quad that faces the camera, turned by `degrees` in the picture; size in metres.
    void AddBillboard(const Picture* texture, QuadLook look, const Vector3& center, Vector2 size, const Rect& uv, uint32_t color,
                      float degrees = 0);
    // One that lies as it is put: from its middle to its right and to its upper edge.
    void AddQuad(const Picture* texture, QuadLook look, const Vector3& center, const Vector3& x, const Vector3& y, const Rect& uv, uint32_t color);
};

struct UiFrame {
    Rect area{0, 0, 720, 1280};  // the part of the design that fills the picture; y up
    QuadList quads;              // back to front; z is not used
    std::vector<Rect> solid;     // parts of the area that hide all behind them

    // The smallest part of the picture, 0 to 1, outside of which nothing of the world can be seen; empty when it is hidden.
    Rect Open() const;
};
