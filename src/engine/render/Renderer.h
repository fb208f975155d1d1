#pragma once
// Draws frames with OpenGL ES 3.0 into the window or into a picture. Only the renderer creates, updates and frees textures and buffers on
// the graphics card. It uploads the pictures of a frame when they are new or have changed.
#include <functional>
#include <memory>
#include <string>

#include "engine/render/Frame.h"
#include "engine/render/Picture.h"
#include "engine/time/RealTime.h"

struct RenderQuality {
    int samples = 4;                 // for each pixel; more give smoother edges, 1 is fastest
    bool smooth = false;             // with 1 sample: smooths edges by mixing in the previous frame
    bool reusesStaticPaint = false;  // with 1 sample: reuses the texture of models that don't move
};

struct RenderStats {
    int triangles = 0, draws = 0;
    bool software = false;  // a processor draws instead of a graphics card; false with likeGraphicsCard
};

class Renderer {
public:
    // Needs a current GL context (see Window). Null when the context can't be used; `error` then says why. With likeGraphicsCard, a processor
    // draws in the same way as a graphics card.
    static std::unique_ptr<Renderer> Create(std::string& error, bool likeGraphicsCard = false);
    ~Renderer();

    RenderQuality Quality() const;
    void SetQuality(const RenderQuality& quality);  // the initial quality suits the machine

    // Draws one frame into the window: the world, then the canvases over it. Either may be null. `viewport` is the part of the window that
    // is drawn, in pixels from the window's lower left corner; the rest becomes black.
    void Draw(int width, int height, const Rect& viewport, const WorldFrame* world, const UiFrame* ui);
    // Draws new canvases over the world that Draw() drew last. Returns false and draws nothing when that world isn't kept in this size.
    bool DrawAgain(int width, int height, const Rect& viewport, const UiFrame& ui);
    // Draws a frame into a picture of this size. With `isFine`, the world has smooth edges, which takes longer.
    Picture Photograph(int width, int height, const WorldFrame* world, const UiFrame* ui, bool isFine = true);
    // Returns what is drawn in the window. Call it before Window::Show().
    Picture ReadPixels(int width, int height);

    const RenderStats& Stats() const;  // `triangles` and `draws` count only the last frame

    using ClockReader = std::function<double(clockid_t)>;
    ClockReader clock = &SecondsOf;  // shows whether the machine has slept; tests replace it

private:
    struct Impl;
    explicit Renderer(std::unique_ptr<Impl> impl);
    std::unique_ptr<Impl> impl_;
};
