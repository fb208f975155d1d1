#include "engine/ui/Screen.h"

#include <gtest/gtest.h>

#include "../render/TestModel.h"
#include "../storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Window.h"
#include "engine/render/WorldCamera.h"
#include "engine/ui/Widget.h"

// Behind a dark sheet the world is drawn 15 times a second, whatever the frame rate is. When it is clearly visible or its camera moves, it
// is drawn in each frame.
TEST(ScreenTest, DrawsTheWorldLessOftenBehindADarkSheet) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::string error;
    auto window = Window::Open({}, error);
    auto renderer = window ? Renderer::Create(error) : nullptr;
    if (!renderer) GTEST_SKIP() << "nothing can be drawn on this machine: " << error;
    Context context;
    TemporaryFolder folder;
    ModelFile ground;
    ground.parts.push_back({"Ground"});
    for (int i = 0; i < 100; ++i) AddPlate(ground, 0, {50, 50}, {65535, 65535, 65535, 0});
    std::ofstream(folder.path + "/index") << "tidemill content 1\nModel\tground\tground\t0\t0\t0\t\n";
    std::ofstream(folder.path + "/ground") << SaveModel(ground);
    Assets::SetFolders(folder.path, "");
    GameObject* camera = Templates::Parse("<Object has='WorldCamera' turn='90 0 0'/>", "Camera.xml")->Build();
    Templates::Parse("<Model model='ground'/>", "Ground.xml")->Build();
    GameObject* ui = Templates::Parse("<Canvas><Image name='Sheet' stretch='0 0 0 0'/><HoleShade name='Tutorial' stretch='0 0 0 0' active='false'/></Canvas>", "Sheet.xml")->Build();
    renderer->SetQuality({1, true});  // without `reusesStaticPaint`, so that a world without movement is drawn and counted each time
    Screen screen(std::move(renderer));
    auto worldsDrawn = [&](int frames, bool moves = false) {
        int drawn = 0;
        for (int i = 0; i < frames; ++i) {
            if (moves) camera->SetPosition(camera->Position() + Vector3(0.1f, 0, 0));
            Engine::Step(1.0 / frames);
            screen.Draw(72, 128, {0, 0, 72, 128});
            drawn += screen.GetRenderer().Stats().triangles >= 100;
        }
        return drawn;
    };
    Image* sheet = ui->Find("Sheet")->Get<Image>();
    sheet->SetColor({0, 0, 0, 0.3f});
    EXPECT_EQ(worldsDrawn(60), 60);
    sheet->SetColor({0, 0, 0, 0.8f});
    for (int frames : {30, 60, 144}) EXPECT_NEAR(worldsDrawn(frames), 15, 2) << frames;
    for (int i = 0; i < 10; ++i) {  // most of these frames show an earlier picture of the world
        Engine::Step(1.0 / 60);
        screen.Draw(72, 128, {0, 0, 72, 128});
        EXPECT_NEAR(screen.GetRenderer().ReadPixels(72, 128).Pixels()[36 * 4], 51, 3) << "the white ground shows through with a fifth of its brightness";
    }
    EXPECT_EQ(worldsDrawn(60, true), 60);
    sheet->Object()->Rect()->SetOffsets({0, 0}, {0, -100});
    EXPECT_EQ(worldsDrawn(60), 60) << "a world that is partly visible beside a sheet is drawn in each frame";
    sheet->Object()->SetActive(false);
    ui->Find("Tutorial")->SetActive(true);
    ui->Find("Tutorial")->Get<HoleShade>()->SetColor({0, 0, 0, 0.8f});
    EXPECT_EQ(worldsDrawn(60), 60) << "the world behind a tutorial is drawn in each frame";
}
