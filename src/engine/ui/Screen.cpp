#include "engine/ui/Screen.h"

#include "engine/platform/Device.h"
#include "engine/ui/UiPictures.h"

const WorldFrame* Screen::Collect() {
    UiPictures::Get().BeginFrame();
    painter_.Paint(ui_);
    // Under a panel that moves the world is drawn whole: what comes to light then has a past to be smoothed with.
    Rect open = ui_.Open();
    bool rests = std::exchange(open_, open) == open;
    bool seen = !(rests && open.width <= 0) && view_.Collect(world_, rests ? open : Rect{0, 0, 1, 1});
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
