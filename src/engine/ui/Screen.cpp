#include "engine/ui/Screen.h"

#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/time/Clock.h"
#include "engine/ui/UiPictures.h"

bool Screen::PaintCanvases() {
    UiPictures::Get().BeginFrame();
    painter_.Paint(ui_);
    UiPictures::Get().EndFrame();
    Rect open = ui_.Open();
    return std::exchange(open_, open) == open;
}

const WorldFrame* Screen::Collect(bool rests) {
    // Behind a moving panel, draw the whole world, so that newly uncovered areas have a previous frame to blend with.
    bool seen = !(rests && open_.width <= 0) && view_.Collect(world_, rests ? open_ : Rect{0, 0, 1, 1});
    UiPictures::Get().EndFrame();
    return seen ? &world_ : nullptr;
}

// Behind a dark panel the world is drawn only 15 times a second, unless its camera moves or fades to another one.
bool Screen::IsWorldDue() {
    constexpr double Pause = 1.0 / 15;
    CameraView camera;
    bool isResting = painter_.IsDimmed() && WorldCamera::CurrentView(camera) && camera.Matrix(1) == world_.camera.Matrix(1) && std::max(camera.before, world_.camera.before) == 0;
    double now = Clock::RealNow();
    if (isResting && now < due_) return false;
    due_ = isResting ? std::max(due_ + Pause, now) : now;
    return true;
}

void Screen::Draw(int width, int height, const Rect& viewport) {
    bool rests = PaintCanvases();
    if (rests && !IsWorldDue() && renderer_->DrawAgain(width, height, viewport, ui_)) return;
    const WorldFrame* world = Collect(rests);
    renderer_->Draw(width, height, viewport, world, &ui_);
}

Picture Screen::Photograph(bool isFine) {
    const WorldFrame* world = Collect(PaintCanvases());
    Vector2 size = Device::ScreenSize();
    return renderer_->Photograph(int(size.x), int(size.y), world, &ui_, isFine);
}
