#include "ContentToolTest.h"
#include "engine/render/ModelFile.h"

namespace {
using ModelConverterTest = ContentToolTest;

// A model with one triangle, as the modelling program saves it: right-handed, and counter-clockwise seen from outside.
std::string Glb(const std::string& material) {
    std::string bin;
    auto put = [&bin](auto... values) { (bin.append(reinterpret_cast<const char*>(&values), sizeof values), ...); };
    put(0.f, 0.f, 0.f, 1.f, 0.f, 0.f, 0.f, 2.f, 3.f);                                // positions
    put(0.f, -0.6f, 0.8f, 0.f, -0.6f, 0.8f, 0.f, -0.6f, 0.8f);                       // normals
    for (int i = 0; i < 3; ++i) put(uint16_t(65535), uint16_t(1000 * i), uint16_t(0), uint16_t(65535));
    put(uint16_t(0), uint16_t(1), uint16_t(2), uint16_t(0));
    std::string json = R"({"asset":{"version":"2.0"},"scene":0,"scenes":[{"nodes":[1]}],"nodes":[
        {"name":"Arm","mesh":0,"translation":[0,0,4],"rotation":[0,0.70710678,0,0.70710678]},{"name":"Crane","children":[0]}],
        "materials":[{"name":")" + material + R"("}],
        "meshes":[{"name":"Arm","primitives":[{"attributes":{"POSITION":0,"NORMAL":1,"COLOR_0":2},"indices":3,"material":0}]}],
        "buffers":[{"byteLength":104}],"bufferViews":[{"buffer":0,"byteOffset":0,"byteLength":36},{"buffer":0,"byteOffset":36,"byteLength":36},
        {"buffer":0,"byteOffset":72,"byteLength":24},{"buffer":0,"byteOffset":96,"byteLength":6}],
        "accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"},{"bufferView":1,"componentType":5126,"count":3,"type":"VEC3"},
        {"bufferView":2,"componentType":5123,"normalized":true,"count":3,"type":"VEC4"},{"bufferView":3,"componentType":5123,"count":3,"type":"SCALAR"}]})";
    while (json.size() % 4) json += ' ';
    std::string out = "glTF";
    auto number = [&out](uint32_t value) { out.append(reinterpret_cast<const char*>(&value), 4); };
    number(2);
    number(uint32_t(12 + 8 + json.size() + 8 + bin.size()));
    number(uint32_t(json.size()));
    out += "JSON" + json;
    number(uint32_t(bin.size()));
    out.append("BIN\0", 4);
    return out + bin;
}
}  // namespace

TEST_F(ModelConverterTest, ConvertsToTheAxesOfTheGame) {
    Write("models/crane.glb", Glb("paint.002"));
    ASSERT_EQ(Build(), 0) << said;
    std::string error;
    auto model = LoadModel(Asset("Model", "crane"), error);
    ASSERT_TRUE(model) << error;
    ASSERT_EQ(model->FindPart("Arm"), 1);
    ASSERT_EQ(model->indices.size(), 3u);
    // The z axis is reversed, which also reverses the rotation around the y axis.
    EXPECT_LT(glm::distance(model->parts[1].position, Vector3(0, 0, -4)), 1e-5f);
    Vector3 x = model->parts[1].turn * Vector3(1, 0, 0);
    EXPECT_LT(glm::distance(x, Vector3(0, 0, 1)), 1e-4f);
    const ModelVertex *a = &model->vertices[model->indices[0]], *b = &model->vertices[model->indices[1]], *c = &model->vertices[model->indices[2]];
    Vector3 normal(a->normal[0], a->normal[1], a->normal[2]);
    EXPECT_LT(glm::distance(normal / 127.0f, Vector3(0, -0.6f, -0.8f)), 0.01f);
    EXPECT_GT(glm::dot(glm::cross(b->position - a->position, c->position - a->position), normal), 0);
    for (const ModelVertex* v : {a, b, c}) EXPECT_EQ(v->color[1], v->position.x == 1 ? 1000 : v->position.y == 2 ? 2000 : 0);
}

TEST_F(ModelConverterTest, ReportsBrokenModels) {
    std::string good = Glb("paint");
    struct {
        std::string bytes, reported;
    } cases[] = {{Glb("steel"), "steel"}, {good.substr(0, good.size() - 30), "crane.glb"}, {"glTF", "crane.glb"}};
    for (auto& c : cases) {
        Write("models/crane.glb", c.bytes);
        EXPECT_EQ(Build(), 1);
        EXPECT_NE(said.find(c.reported), std::string::npos) << said;
    }
}
