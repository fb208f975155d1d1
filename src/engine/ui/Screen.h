#pragma once
// Draws everything that players see: the world through its camera, and the canvases over it.
#include <memory>

#include "engine/render/Frame.h"
#include "engine/render/Renderer.h"
#include "engine/render/SceneView.h"
#include "engine/ui/UiPainter.h"

class Screen {
public:
    explicit Screen(std::unique_ptr<Renderer> renderer) : renderer_(std::move(renderer)) {}
    // Draws into the window; the picture fills `viewport`.
    void Draw(int width, int height, const Rect& viewport);
    Picture Photograph(bool isFine = true);
    Renderer& GetRenderer() { return *renderer_; }
    UiPainter& Painter() { return painter_; }

private:
    bool PaintCanvases();  // true: canvases leave the same part of the screen open as before
    const WorldFrame* Collect(bool rests);
    bool IsWorldDue();
    std::unique_ptr<Renderer> renderer_;
    SceneView view_;
    UiPainter painter_;
    WorldFrame world_;
    UiFrame ui_;
    Rect open_;       // part of the screen that opaque sheets left open in the last frame
    double due_ = 0;  // when the world behind a dark panel is drawn next
};
