#include "engine/anim/MovingPart.h"

#include <filesystem>

#include "../render/TestModel.h"
#include "../storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Model.h"
#include "engine/render/SceneView.h"
#include "engine/render/WorldCamera.h"

// A crane: its arm is 2 metres up the mast and can turn, and the hook is 3 metres out on the arm. "lift" moves the arm up by 1 metre.
struct MovingPartTest : testing::Test {
    Context context;
    TemporaryFolder folder;
    GameObject* crane = nullptr;
    WorldFrame frame;
    void SetUp() override {
        ModelFile model;
        model.parts = {{"Mast"}, {"Arm", 0, {0, 2, 0}}, {"Hook", 1, {0, 0, 3}}};
        for (int part = 0; part < 3; ++part) AddPlate(model, part, {1, 1}, {1, 2, 3, 4});
        std::filesystem::create_directories(folder.path + "/Anim");
        std::ofstream(folder.path + "/crane") << SaveModel(model);
        std::ofstream(folder.path + "/Anim/crane") << "clip lift 1\nArm move 0: 0 0 0, 1: 0 1 0\nclip high 1\nArm move 0: 0 8 0\nclip low 1\nArm move 0: 0 0 0\n";
        std::ofstream(folder.path + "/index") << "tidemill content 1\nModel\tcrane\tcrane\t0\t0\t0\t\n";
        Assets::SetFolders(folder.path, folder.path);
        GameObject::Create("camera")->Add<WorldCamera>();
        crane = Templates::Parse("<Model model='crane' at='10 0 0' has='ClipPlayer'><MovingPart name='Arm'><MovingPart name='Hook'><Object name='Crate' at='0 -1 0'/></MovingPart>"
                                 "</MovingPart></Model>", "Crane.xml")->Build();
    }
    Vector3 Crate() { return crane->Find("Arm/Hook/Crate")->Position(); }
    // Position at which a part is drawn.
    Vector3 Drawn(int part) {
        EXPECT_TRUE(SceneView().Collect(frame));
        const ModelInstance& seen = frame.models.at(0);
        return Vector3((seen.world * (seen.pose ? seen.pose[part] : seen.model->rest[size_t(part)]))[3]);
    }
};

static void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT(glm::distance(a, b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

// In a model with scale 0, the positions of the parts can't be computed.
TEST_F(MovingPartTest, ModelsOfScaleZeroAreNotDrawn) {
    crane->SetLocalScale(Vector3(0));
    SceneView().Collect(frame);
    EXPECT_TRUE(frame.models.empty());
    crane->SetLocalScale(Vector3(1));
    ExpectNear(Drawn(2), {10, 2, 3});
}

TEST_F(MovingPartTest, MovesItsPartAndItsChildren) {
    ExpectNear(Crate(), {10, 1, 3});
    crane->Find("Arm")->SetLocalAngles({0, 90, 0});
    ExpectNear(Drawn(2), {13, 2, 0});
    ExpectNear(Crate(), {13, 1, 0});
    GameObject* other = crane->Clone();
    ExpectNear(other->Find("Arm/Hook/Crate")->Position(), {13, 1, 0});
    other->Destroy();

    crane->Find("Arm/Hook")->SetActive(false);
    Drawn(0);
    EXPECT_EQ(frame.models.at(0).hidden, 0b100u);
    crane->Find("Arm/Hook")->SetActive(true);
    crane->Find("Arm")->SetActive(false);  // also hides the hook, which is below the arm
    Drawn(0);
    EXPECT_EQ(frame.models.at(0).hidden, 0b110u);
}

// The crate moves even though the model isn't drawn.
TEST_F(MovingPartTest, FollowsAClipThatMovesItsPart) {
    crane->Get<ClipPlayer>()->Play("lift");
    Engine::Run(1.1);
    ExpectNear(Crate(), {10, 2, 3});
    ExpectNear(Drawn(2), {10, 3, 3});
}

// A fade that interrupts another one begins with the visible pose.
TEST_F(MovingPartTest, AFadeContinuesFromAnInterruptedOne) {
    auto* clips = crane->Get<ClipPlayer>();
    clips->Play("low");
    Engine::Run(0.1);
    clips->Play("high", 1, 0.4f);
    Engine::Run(0.2);
    float seen = Drawn(1).y;
    EXPECT_NEAR(seen, 6, 0.5f);
    clips->Play("low", 1, 0.4f);
    EXPECT_NEAR(Drawn(1).y, seen, 1e-3f);
    clips->Play("high", 1, 0.4f);  // interrupts the fade immediately
    EXPECT_NEAR(Drawn(1).y, seen, 1e-3f);
    Engine::Run(0.1);
    seen = Drawn(1).y;
    clips->Play("high", 1, 0.4f);
    EXPECT_NEAR(Drawn(1).y, seen, 1e-3f);
    Engine::Run(0.5);
    EXPECT_NEAR(Drawn(1).y, 10, 1e-3f);
}

TEST_F(MovingPartTest, HidesItsPartWhenOffInTheTemplate) {
    for (auto [part, hidden] : {std::pair{"Arm", 0b110u}, {"Mast", 0b111u}}) {
        crane->Destroy();
        Engine::Step(0.02);
        crane = Templates::Parse(fmt::format("<Model model='crane'><MovingPart name='Tool' part='{}' active='false'/></Model>", part), "Crane.xml")->Build();
        Drawn(0);
        EXPECT_EQ(frame.models.at(0).hidden, hidden) << part << " is hidden together with all parts below it, with or without objects of their own";
    }
}

TEST_F(MovingPartTest, ReturnsItsPartToRestWhenDestroyed) {
    crane->Find("Arm")->SetLocalAngles({0, 90, 0});
    ExpectNear(Drawn(2), {13, 2, 0});
    crane->Find("Arm")->Destroy();
    Engine::Step(0.1);
    ExpectNear(Drawn(2), {10, 2, 3});
}
