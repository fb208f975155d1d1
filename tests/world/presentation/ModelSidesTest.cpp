// The game draws no face from behind, so whoever looks at a model that lacks a side sees through it.
#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/render/WorldMesh.h"

namespace {
constexpr int Side = 64;         // pixels of a model's picture
constexpr int Allowed = 16;      // where a fin ends or a collar stands off, nobody misses anything
constexpr float Close = 0.005f;  // metres: two faces of one sheet

// What is nearest in each pixel.
struct Seen {
    std::vector<float> depth;
    std::vector<uint32_t> color;

    void Clear() { depth.assign(Side * Side, 1), color.assign(Side * Side, 0); }
    void Add(const TriangleList& list) {
        for (size_t i = 0; i < list.indices.size(); i += 3) {
            const WorldVertex &a = list.vertices[list.indices[i]], &b = list.vertices[list.indices[i + 1]], &c = list.vertices[list.indices[i + 2]];
            float ux = b.x - a.x, uy = b.y - a.y, vx = c.x - a.x, vy = c.y - a.y, area = ux * vy - uy * vx;
            int left = std::max(0, int(std::ceil(std::min({a.x, b.x, c.x})))), right = std::min(Side - 1, int(std::floor(std::max({a.x, b.x, c.x}))));
            int low = std::max(0, int(std::ceil(std::min({a.y, b.y, c.y})))), high = std::min(Side - 1, int(std::floor(std::max({a.y, b.y, c.y}))));
            for (int y = low; y <= high; ++y)
                for (int x = left; x <= right; ++x) {
                    float px = float(x) - a.x, py = float(y) - a.y, toB = (px * vy - py * vx) / area, toC = (ux * py - uy * px) / area;
                    if (toB < 0 || toC < 0 || toB + toC > 1) continue;
                    float z = a.z + toB * (b.z - a.z) + toC * (c.z - a.z);
                    float& nearest = depth[size_t(y * Side + x)];
                    if (z >= nearest) continue;
                    nearest = z;
                    color[size_t(y * Side + x)] = a.color;
                }
        }
    }
};

bool LooksLike(uint32_t a, uint32_t b) {
    int sum = 0;
    for (int shift = 0; shift < 24; shift += 8) sum += std::abs(int(a >> shift & 255) - int(b >> shift & 255));
    return sum < 60;
}

// Its solid faces, and each once more from behind, as water: so the two come in lists of their own.
ModelFile WithBacks(ModelFile model) {
    std::vector<ModelMesh> meshes;
    meshes.swap(model.meshes);
    for (ModelVertex& v : model.vertices) v.color[3] = 0;  // no swell
    for (ModelMesh mesh : meshes) {
        if (mesh.material != ModelMaterial::Paint && mesh.material != ModelMaterial::Belt) continue;
        mesh.material = ModelMaterial::Paint;
        model.meshes.push_back(mesh);
        std::vector<uint16_t> back(model.indices.begin() + mesh.firstIndex, model.indices.begin() + mesh.firstIndex + mesh.indexCount);
        std::ranges::reverse(back);
        mesh.material = ModelMaterial::Water;
        mesh.firstIndex = uint32_t(model.indices.size());
        model.indices.insert(model.indices.end(), back.begin(), back.end());
        model.meshes.push_back(mesh);
    }
    return model;
}

// From where it is looked at: pitch and heading.
std::vector<Vector2> Views(const std::string& name) {
    // These never turn, and are modelled for the one camera that looks at them.
    for (const char* start : {"hall_", "water_slide_", "winter_tree_", "quay"})
        if (name.starts_with(start)) return {{35, 225}};
    if (name == "board_garden") return {{48, 15}};
    return {{35, 225}, {35, 105}, {35, 345}};
}
}  // namespace

TEST(ModelSidesTest, NoModelLacksASide) {
    Context context;
    Assets::SetFolders("build/content", "");
    WorldMesh mesh;
    Seen front, back;
    std::vector<std::string> names = Assets::Names("Model");
    EXPECT_GT(names.size(), 1000u);
    for (const std::string& name : names) {
        if (name.ends_with("_shade")) continue;  // only the sun looks at these
        auto file = ModelStore::Find(name);
        ASSERT_TRUE(file) << name;
        ModelFile model = WithBacks(*file);
        WorldFrame frame;
        frame.light = {Vector3(1), Vector3(1), Vector3(0)};  // colours as they are
        frame.models.emplace_back().model = &model;
        float size = glm::length(file->max - file->min);
        frame.camera.position = (file->min + file->max) * 0.5f;
        frame.camera.height = frame.camera.farPlane = size;
        frame.camera.nearPlane = -size;
        for (Vector2 view : Views(name)) {
            frame.camera.turn = Math::FromEuler({view.x, view.y, 0});
            front.Clear(), back.Clear();
            mesh.Begin(frame, frame.camera, Side, Side, true);
            while (mesh.Next()) front.Add(mesh.solid), back.Add(mesh.water);
            int holes = 0;
            for (size_t i = 0; i < front.depth.size(); ++i) holes += back.depth[i] < front.depth[i] - Close / size && !LooksLike(back.color[i], front.color[i]);
            EXPECT_LE(holes, Allowed) << name << " is open to heading " << view.y;
        }
    }
}
