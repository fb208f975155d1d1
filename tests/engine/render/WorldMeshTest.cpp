#include "engine/render/WorldMesh.h"

#include "TestModel.h"

namespace {
struct WorldMeshTest : testing::Test {
    WorldFrame frame;
    WorldMesh mesh;
    std::vector<std::shared_ptr<const ModelFile>> models;

    WorldMeshTest() { frame.camera.turn = Math::FromEuler({90, 0, 0}); }  // straight down: x is right, z is up; 10 metres are visible

    ModelInstance& Add(const ModelFile& model) {
        models.push_back(Loaded(model));
        ModelInstance& instance = frame.models.emplace_back();
        instance.model = models.back().get();
        return instance;
    }
    ModelInstance& AddPlate(Vector2 half, std::array<uint16_t, 4> color = {65535, 65535, 65535, 65535}) {
        ModelFile model;
        model.parts.push_back({"Plate"});
        ::AddPlate(model, 0, half, color);
        return Add(model);
    }
    const TriangleList& Build() {
        mesh.Begin(frame, frame.camera, 100, 100, true);
        mesh.Next();
        return mesh.solid;
    }
};
uint32_t Rgb(int r, int g, int b) { return uint32_t(r | g << 8 | b << 16) | 0xff000000u; }
bool Near(uint32_t a, uint32_t b, int most) {
    for (int shift = 0; shift < 32; shift += 8)
        if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > most) return false;
    return true;
}
}  // namespace

TEST_F(WorldMeshTest, LightsModelsBySunSkyAndGround) {
    // #A6E3D8, the tiles of a room's floor, in linear light.
    std::array<uint16_t, 4> tile = {24883, 50256, 44977, 65535};
    AddPlate({1, 1}, tile);
    ASSERT_EQ(Build().vertices.size(), 4u);
    EXPECT_TRUE(Near(mesh.solid.vertices[0].color, Rgb(0xa6, 0xe3, 0xd8), 2)) << std::hex << mesh.solid.vertices[0].color;

    struct {
        Vector3 normal;
        uint32_t white;  // colour of a white wall that faces this way
    } cases[] = {
        {{1, 0, 0}, Rgb(241, 233, 226)},   // half the sum of the light of sky, ground and sun: 0.880 0.815 0.760 in linear light
        {{0, 0, 1}, Rgb(200, 194, 193)},   // away from the sun
        {{0, -1, 0}, Rgb(203, 186, 176)},  // downwards: only the light from the ground
    };
    for (auto& c : cases) {
        frame.models.clear();
        ModelFile model;
        model.parts.push_back({"Wall"});
        ::AddPlate(model, 0, {1, 1}, {65535, 65535, 65535, 65535});
        for (ModelVertex& v : model.vertices)
            for (int k = 0; k < 3; ++k) v.normal[k] = int8_t(c.normal[k] * 127);
        // Scaling the model must not change its light.
        Add(model);
        ModelInstance& scaled = Add(model);
        scaled.world[0] *= 2;
        scaled.world[1] *= 3;
        Build();
        ASSERT_EQ(mesh.solid.vertices.size(), 8u);
        for (int i : {0, 4}) EXPECT_TRUE(Near(mesh.solid.vertices[size_t(i)].color, c.white, 2)) << std::hex << mesh.solid.vertices[size_t(i)].color << " not " << c.white;
    }
}

TEST_F(WorldMeshTest, LeavesOutInvisibleTriangles) {
    struct {
        const char* what;
        Vector3 place, scale, turn;
        size_t triangles;
    } cases[] = {
        {"in sight", {0, 0, 0}, {1, 1, 1}, {0, 0, 0}, 2},
        {"across the picture's edge", {5, 0, 0}, {1, 1, 1}, {0, 0, 0}, 2},
        {"beyond it", {7, 0, 0}, {1, 1, 1}, {0, 0, 0}, 0},
        {"from behind", {0, 0, 0}, {1, 1, 1}, {180, 0, 0}, 0},
        {"mirrored", {0, 0, 0}, {-1, 1, 1}, {0, 0, 0}, 2},
        {"between two pixels", {0.02f, 0, 0.02f}, {0.01f, 1, 0.01f}, {0, 0, 0}, 0},
        {"a line between two columns", {0.02f, 0, 0}, {0.001f, 1, 1}, {0, 0, 0}, 0},
        {"a line between two rows", {0, 0, 0.02f}, {1, 1, 0.001f}, {0, 0, 0}, 0},
        {"a pixel's middle on a thin line", {0.05f, 0, 0}, {0.001f, 1, 1}, {0, 0, 0}, 2},
    };
    for (auto& c : cases) {
        frame.models.clear();
        AddPlate({1, 1}).world = ModelFile::Place(c.place, Math::FromEuler(c.turn), c.scale);
        EXPECT_EQ(Build().indices.size() / 3, c.triangles) << c.what;
    }
}

// A triangle that reaches far out of the view is clipped, and the rest must still cover the whole view.
TEST_F(WorldMeshTest, ClipsVeryLargeTriangles) {
    AddPlate({5000, 5000});
    Build();
    double area = 0;
    for (size_t i = 0; i < mesh.solid.indices.size(); i += 3) {
        const WorldVertex *a = &mesh.solid.vertices[mesh.solid.indices[i]], *b = &mesh.solid.vertices[mesh.solid.indices[i + 1]],
                          *c = &mesh.solid.vertices[mesh.solid.indices[i + 2]];
        for (const WorldVertex* v : {a, b, c}) EXPECT_TRUE(std::abs(v->x - 50) < 151 && std::abs(v->y - 50) < 151) << v->x << " " << v->y;
        area -= ((b->x - a->x) * (c->y - a->y) - (b->y - a->y) * (c->x - a->x)) / 2;
    }
    EXPECT_NEAR(area, 300 * 300, 1);
}

TEST_F(WorldMeshTest, SeparatesMaterialsAndSkipsHiddenParts) {
    ModelFile model;
    for (const char* name : {"Root", "Load", "Shade"}) model.parts.push_back({name, model.parts.empty() ? -1 : 0});
    ::AddPlate(model, 1, {1, 1}, {65535, 65535, 65535, 65535});
    ::AddPlate(model, 2, {1, 1}, {32768, 32768, 32768, 65535}, ModelMaterial::Blob);
    Add(model).hidden = 1 << 1;
    Build();
    EXPECT_EQ(mesh.solid.indices.size(), 0u);
    EXPECT_EQ(mesh.multiply.indices.size(), 6u);
    frame.models[0].hidden = 0;
    frame.models[0].tint.a = 0.5f;
    Build();
    EXPECT_EQ(mesh.solid.indices.size(), 0u);
    ASSERT_EQ(mesh.blend.vertices.size(), 4u);
    EXPECT_EQ(mesh.blend.vertices[0].color >> 24, 128u);
}

// The water's time starts again every SwellSeconds, which must not be visible.
TEST_F(WorldMeshTest, WavesRepeatSeamlessly) {
    ModelFile model;
    model.parts.push_back({"Sea"});
    ::AddPlate(model, 0, {4, 4}, {0, 0, 65535, 65535}, ModelMaterial::Water);
    Add(model);
    auto after = [this](float seconds) {
        frame.time = seconds;
        Build();
        return mesh.water.vertices;
    };
    auto begun = after(0), later = after(WorldMesh::SwellSeconds / 4), ended = after(WorldMesh::SwellSeconds);
    ASSERT_EQ(begun.size(), 4u);
    EXPECT_GT(std::abs(later[0].x - begun[0].x), 0.5f);
    for (size_t i = 0; i < begun.size(); ++i) EXPECT_LT(std::abs(ended[i].x - begun[i].x) + std::abs(ended[i].y - begun[i].y), 0.01f);
}

// Some foam is only 2 cm above the water at rest. Waves that rise above it would hide it.
TEST_F(WorldMeshTest, WavesNeverCoverFoam) {
    ModelFile sea;
    sea.parts.push_back({"Sea"});
    ::AddPlate(sea, 0, {4, 4}, {0, 0, 65535, 65535}, ModelMaterial::Water);
    Add(sea);
    AddPlate({4, 4}).world = ModelFile::Place({0, 0.02f, 0}, {1, 0, 0, 0}, {1, 1, 1});
    for (frame.time = 0; frame.time < WorldMesh::SwellSeconds; frame.time += 0.5f) {
        Build();
        for (const WorldVertex& water : mesh.water.vertices) ASSERT_GT(water.z, mesh.solid.vertices[0].z) << frame.time;
    }
}
