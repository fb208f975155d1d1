#pragma once
// The models of a frame as the triangles that are seen: placed in the picture, lit, and without those that face away,
// lie outside or are too small to hit a pixel. The processor does this faster than it could feed a graphics chip with
// hundreds of small orders, and where it must draw the picture as well, every triangle that is left out counts.
#include <cstdint>
#include <vector>

#include "engine/render/Frame.h"

struct ModelMesh;

struct WorldVertex {
    float x, y, z;   // pixels from the lower left pixel's middle; depth -1 to 1
    uint32_t color;  // ready to show
};

struct TriangleList {
    std::vector<WorldVertex> vertices;
    std::vector<uint32_t> indices;
    void Clear();
};

// Triangles with a texture that repeats.
struct BeltList {
    std::vector<QuadVertex> vertices;  // places as above
    std::vector<uint32_t> indices;
    struct Batch {
        const Picture* texture;  // null: the usual marks
        uint32_t first, count;   // indices
    };
    std::vector<Batch> batches;
};

class WorldMesh {
public:
    static constexpr float SwellSeconds = 20 * Math::Pi;  // after so long the water lies as it did

    // `skipTiny` leaves out what no pixel's middle hits: right unless a pixel has several samples.
    // `still` marks models by their place in the frame. Then their opaque paint and all others can be had one after the other.
    enum class Pick { All, StillPaint, Others };
    void Begin(const WorldFrame& frame, const CameraView& camera, int width, int height, bool skipTiny, Pick pick = Pick::All, const std::vector<bool>* still = nullptr);
    // Fills `solid` and `water` anew with the next models, and the other lists up. False when all models were done before.
    bool Next(size_t triangles = size_t(-1));

    TriangleList solid;     // paint
    TriangleList water;     // where paint is equally near, the water is seen
    TriangleList multiply;  // soft shades: their colour times what is behind
    TriangleList pools;     // light on the ground: where two of them meet, both are seen
    TriangleList blend;     // glow and faded models: colour over what is behind, by alpha
    TriangleList shadows;   // flat ones: only the alpha counts, which is what is left of the light
    TriangleList shadowed;  // boxes round these, in the colour of the dark
    BeltList belts;

private:
    struct Paint;
    bool IsPicked(const ModelMesh& mesh) const;  // of the model before the next one
    void Add(const ModelInstance& instance, const ModelMesh& mesh, const Matrix4& place, bool isSeen, bool isDark);  // itself, its shadow, or both
    void AddBelt(const ModelInstance& instance, const ModelMesh& mesh, const Paint& paint);
    void AddTriangles(const ModelInstance& instance, const ModelMesh& mesh, const Paint& paint, TriangleList& out, bool inside, bool mirrored);
    void AddShadow(const ModelInstance& instance, const ModelMesh& mesh, const Matrix4& place, Paint paint, bool isMirrored);
    void AddDark(const FlatShadow& shadow);
    void Clip(TriangleList& out, uint32_t a, uint32_t b, uint32_t c);

    const WorldFrame* frame_ = nullptr;
    size_t next_ = 0;
    Matrix4 toPicture_{1};
    float width_ = 0, height_ = 0, time_ = 0;
    Rect shown_;  // pixels
    bool skipTiny_ = false;
    Pick pick_ = Pick::All;
    const std::vector<bool>* still_ = nullptr;
    Vector2 shadowLow_{0}, shadowHigh_{0};  // of the box round the present model's shadow
    std::vector<Vector3> positions_;  // of the present mesh's corners, in the picture
    std::vector<uint32_t> inks_;      // theirs, where not the light decides
    std::vector<uint32_t> numbers_;   // of those corners in the list that is written
};
