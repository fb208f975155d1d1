#pragma once
// The game on a screen that nobody sees, to measure how fast it is drawn and how fast it plays on.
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
    bool isWorldSeen = false;  // a full panel hides it
    std::string error;

    // `go` leads the player from the new harbour to what is measured.
    Stage(int width, int height, const std::function<void()>& go);
    // Frames of this one picture: their median, and what they are made of.
    void Draw(benchmark::State& state, RenderQuality quality, bool withWorld, bool withUi);
    // Frame after frame while the game plays on: the processor time of one, of all threads, what it is when all is drawn anew each time,
    // and what with a dialog over the world. Also how much the models of a picture differ where all is drawn anew, in levels of 255.
    void Play(benchmark::State& state);

private:
    int MaxDifference(Renderer& renderer);
    int width_, height_;
};
