#pragma once
// Turns all active canvases into the quads of one frame, back to front.
#include <memory>
#include <string>

#include "engine/render/Frame.h"

class Picture;

class UiPainter {
public:
    UiPainter();
    ~UiPainter();
    void Paint(UiFrame& frame);
    // A sheet over the whole picture left little to be seen of the world, when it painted last.
    bool IsDimmed() const;
    // Pictures that a RawImage shows by name: views of world cameras, downloads.
    void SetTexture(const std::string& name, const Picture* picture);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};
