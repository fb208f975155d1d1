#pragma once
// The game on an invisible screen, to measure how fast it draws and plays.
#include <benchmark/benchmark.h>

#include <functional>
#include <memory>

#include "app/Game.h"
#include "engine/render/Frame.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "engine/ui/UiPainter.h"

struct Stage {
    std::unique_ptr<Window> window;
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<Game> game;
    UiPainter painter;
    WorldFrame world;
    UiFrame ui;
    bool isWorldSeen = false;  // false when panels cover the world, or without a camera
    std::string error;

    // `go` takes a new player from the harbour to the view that is measured. When something fails, `error` says why and `renderer` is null.
    Stage(int width, int height, const std::function<void()>& go);
    // Draws one frame repeatedly. Reports the median time, the processor times, the memory, and how many triangles and draw calls the frame has.
    void Draw(benchmark::State& state, RenderQuality quality, bool withWorld, bool withUi);
    // Draws each frame of the running game. Reports the processor time of a frame in all threads: "processor" when unchanged parts are
    // kept, "anew" when everything is redrawn, "behind" with a dialog over the world. "change" is the largest difference between the models
    // of a kept and a redrawn frame, in levels of 255.
    void Play(benchmark::State& state);

private:
    int MaxDifference(Renderer& renderer);
    int width_, height_;
};
