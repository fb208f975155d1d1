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
    // Whether a sheet with an alpha of 180 to 254 (of 255) covered the whole picture in the last Paint(), so that little of the world is visible.
    bool IsDimmed() const;
    // Gives a picture a name, by which a RawImage shows it instead of a sprite. Null removes the name. No code calls this today.
    void SetTexture(const std::string& name, const Picture* picture);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};
