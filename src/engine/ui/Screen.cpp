#include "engine/ui/Screen.h"

#include "engine/platform/Device.h"
#include "engine/ui/UiPictures.h"

const WorldFrame* Screen::Collect() {
    UiPictures::Get().BeginFrame();
    bool seen = view_.Collect(world_);
    painter_.Paint(ui_);
    UiPictures::Get().EndFrame();
    return seen ? &world_ : nullptr;
}

void Screen::Draw(int width, int height, const Rect& viewport) {
    const WorldFrame* world = Collect();
    renderer_->Draw(width, height, viewport, world, &ui_);
}

Picture Screen::Photograph() {
    const WorldFrame* world = Collect();
    Vector2 size = Device::ScreenSize();
    return renderer_->Photograph(int(size.x), int(size.y), world, &ui_);
}
