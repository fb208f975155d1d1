#include "TestModel.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldMesh.h"

namespace {
ModelFile Crane() {
    ModelFile model;
    model.parts.push_back({"Foot", -1, {1, 0, 0}});
    model.parts.push_back({"Arm", 0, {0, 2, 0}, Math::FromEuler({0, 90, 0}), {2, 2, 2}});
    AddPlate(model, 0, {1, 1}, {65535, 100, 0, 65535});
    AddPlate(model, 1, {3, 0.5f}, {1, 2, 3, 4}, ModelMaterial::Belt);
    return model;
}
}  // namespace

TEST(ModelFile, KeepsPartsTrianglesAndPositions) {
    ModelFile crane = Crane();
    auto model = Loaded(crane);
    ASSERT_TRUE(model);
    ASSERT_EQ(model->parts.size(), 2u);
    EXPECT_EQ(model->FindPart("Arm"), 1);
    EXPECT_EQ(model->FindPart("Leg"), -1);
    EXPECT_EQ(model->meshes[1].material, ModelMaterial::Belt);
    EXPECT_EQ(model->vertices[4].color[3], 4);
    EXPECT_EQ(model->indices, crane.indices);
    // A quarter turn brings the arm's x to -z. The arm is scaled by 2, and its position is relative to its parent.
    Vector3 tip = model->rest[1] * Vector4(3, 0, 0, 1);
    EXPECT_LT(glm::distance(tip, Vector3(1, 2, -6)), 1e-4f);
    EXPECT_LT(glm::distance(model->min, Vector3(0, 0, -6)), 1e-4f);
    EXPECT_LT(glm::distance(model->max, Vector3(2, 2, 6)), 1e-4f);
}

// A damaged file that loads must be safe to draw.
TEST(ModelFile, DamagedBytesDoNoHarm) {
    std::string good = SaveModel(Crane()), error;
    ModelFile crane = Crane();
    crane.indices.back() = uint16_t(crane.meshes.back().vertexCount);  // one beyond the last vertex
    EXPECT_FALSE(LoadModel(SaveModel(crane), error));
    for (size_t length = 0; length < good.size(); ++length) {
        error.clear();
        EXPECT_FALSE(LoadModel(std::string_view(good).substr(0, length), error)) << length;
        EXPECT_NE(error, "") << length;
    }
    Random random(7);
    WorldMesh mesh;
    for (int round = 0; round < 4000; ++round) {
        std::string bytes = good;
        for (int i = random.Range(1, 5); i > 0; --i) bytes[size_t(random.Range(0, int(bytes.size())))] = char(random.Range(0, 256));
        auto model = LoadModel(bytes, error);
        if (!model) continue;
        WorldFrame frame;
        frame.models.emplace_back().model = model.get();
        mesh.Begin(frame, frame.camera, 64, 64, true);
        mesh.Next();
        for (uint32_t index : mesh.solid.indices) ASSERT_LT(index, mesh.solid.vertices.size());
    }
}
