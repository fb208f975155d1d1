#pragma once
// Draws frames with OpenGL ES 3.0 into the window or into a picture. It owns everything that lives on the graphics
// side and follows the models and pictures that frames mention; nobody uploads or frees anything by hand.
#include <functional>
#include <memory>
#include <string>

#include "engine/render/Frame.h"
#include "engine/render/Picture.h"
#include "engine/time/RealTime.h"

struct RenderQuality {
    int samples = 4;      // 4 a pixel give the smoothest edges, 1 is fastest
    bool smooth = false;  // with 1 sample: mix each frame with the one before, nearly as smooth at little cost
    bool keeps = false;   // and draw the paint of what stands still only once
};

struct RenderStats {
    int triangles = 0, draws = 0;
    bool software = false;  // a processor draws, not a graphics chip
};

class Renderer {
public:
    // Needs a current GL context (see Window). Null when there is none that serves; `error` then says why.
    // A processor can also draw as a graphics chip would.
    static std::unique_ptr<Renderer> Create(std::string& error, bool asForChip = false);
    ~Renderer();

    RenderQuality Quality() const;
    void SetQuality(const RenderQuality& quality);  // at first: what suits the machine

    // One frame into the window: the world, then the canvases over it. Either may be null. `viewport` is the part of
    // the window that is drawn, in pixels from its lower left corner; the rest stays black.
    void Draw(int width, int height, const Rect& viewport, const WorldFrame* world, const UiFrame* ui);
    // New canvases over the world as it was drawn last. False, and nothing is drawn, when there is no such picture.
    bool DrawAgain(int width, int height, const Rect& viewport, const UiFrame& ui);
    // A frame into a picture of any size: with the smoothest edges, or quickly done.
    Picture Photograph(int width, int height, const WorldFrame* world, const UiFrame* ui, bool isFine = true);
    // What Draw left in the window, before it is shown.
    Picture ReadPixels(int width, int height);

    const RenderStats& Stats() const;  // of the last frame

    using ClockReader = std::function<double(clockid_t)>;
    ClockReader clock = &SecondsOf;  // tells whether the machine has slept; tests have others

private:
    struct Impl;
    explicit Renderer(std::unique_ptr<Impl> impl);
    std::unique_ptr<Impl> impl_;
};
