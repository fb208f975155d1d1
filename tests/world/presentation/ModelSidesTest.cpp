// The game doesn't draw the backs of faces, so players would see through a model with a missing side.
#include "engine/Context.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"
#include "engine/render/WorldMesh.h"

namespace {
constexpr int Side = 64;         // pixels; width and height of a model's picture
constexpr int Allowed = 16;      // pixels; at the end of a fin or at a collar, such a gap isn't noticed
constexpr int Opened = 30;       // additional pixels during a movement: the backs of flat eyes and spots
constexpr float Close = 0.005f;  // metres; faces this close together are the two sides of one sheet

// The nearest face at each pixel.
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

// Adds the back of each solid face as water, so that the renderer returns fronts and backs in separate lists.
ModelFile WithBacks(ModelFile model) {
    std::vector<ModelMesh> meshes;
    meshes.swap(model.meshes);
    for (ModelVertex& v : model.vertices) v.color[3] = 0;  // alpha 0: waves don't move the vertex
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

// Pitch and heading of directions from which players can see the model.
std::vector<Vector2> Views(const std::string& name) {
    // These models never turn, and are only made for one camera direction.
    for (const char* start : {"hall_", "water_slide_", "winter_tree_", "quay"})
        if (name.starts_with(start)) return {{35, 225}};
    if (name == "board_garden") return {{48, 15}};
    return {{35, 225}, {35, 105}, {35, 345}};
}

struct ModelSidesTest : testing::Test {
    Context context;
    WorldMesh mesh;
    Seen front, back;
    ModelSidesTest() { Assets::SetFolders("build/content", ""); }

    // Counts the pixels where a missing side is visible: the back of a face is in front, and its colour differs from what is behind it. The
    // model must come from WithBacks(). Without `pose` it is at rest.
    int Holes(const ModelFile& model, Vector2 view, const Matrix4* pose = nullptr, float nearer = 1) {
        WorldFrame frame;
        frame.light = {Vector3(1), Vector3(1), Vector3(0)};  // colours without light and shadow
        frame.models.emplace_back().model = &model;
        frame.models.back().pose = pose;
        float size = glm::length(model.max - model.min);
        frame.camera.position = (model.min + model.max) * 0.5f;
        frame.camera.height = size / nearer;
        frame.camera.farPlane = size;
        frame.camera.nearPlane = -size;
        frame.camera.turn = Math::FromEuler({view.x, view.y, 0});
        front.Clear(), back.Clear();
        mesh.Begin(frame, frame.camera, Side, Side, true);
        while (mesh.Next()) front.Add(mesh.solid), back.Add(mesh.water);
        int holes = 0;
        for (size_t i = 0; i < front.depth.size(); ++i) holes += back.depth[i] < front.depth[i] - Close / size && !LooksLike(back.color[i], front.color[i]);
        return holes;
    }

    // Calls `check` for each level of detail at four moments of each clip.
    template <class Check>
    void Watch(const std::string& name, const std::vector<std::string>& clips, Check&& check) {
        GameObject* object = Templates::Parse("<Model model='" + name + "' has='ClipPlayer'/>", "Test.xml")->Build();
        auto* model = object->Get<Model>();
        auto* player = object->Get<ClipPlayer>();
        std::vector<ModelFile> looks;
        for (const ModelFile* look : {model->File(), model->FarFile(), model->CrowdFile()})
            if (std::ranges::find(looks, look->id, &ModelFile::id) == looks.end()) looks.push_back(WithBacks(*look));
        for (const std::string& clip : clips)
            for (float time : {0.0f, 0.25f, 0.5f, 0.75f}) {
                ASSERT_TRUE(player->Play(clip)) << name;
                player->SetNormalizedTime(time);
                ClipPlayer::PoseModel(*model);
                for (const ModelFile& look : looks) {
                    SCOPED_TRACE(fmt::format("look {} of {}, {} of {}", &look - looks.data(), name, time, clip));
                    for (Vector2 view : Views(name)) check(look, view, model->pose.data());
                }
            }
        object->Destroy();
    }
    static std::vector<std::string> ClipsOf(const std::string& name) {
        auto file = ClipFile::Load(name);
        std::vector<std::string> clips;
        for (const ClipFile::Clip& clip : file->clips) clips.push_back(clip.name);
        for (const std::string& other : file->uses) std::ranges::copy(ClipsOf(other), std::back_inserter(clips));
        return clips;
    }
    // Names of the models with clips. With `people`, these are the characters that use the worker's clips, otherwise all others. Other
    // levels of detail aren't listed, because they use the same poses.
    static std::vector<std::string> Movers(bool people) {
        std::vector<std::string> names = Assets::Names("Anim");
        std::erase_if(names, [&](const std::string& name) {
            bool isLook = name.ends_with("_far") || name.ends_with("_crowd") || name.ends_with("_shade");
            return isLook || !ModelStore::Find(name) || people != (ClipFile::Load(name)->uses == std::vector<std::string>{"worker"});
        });
        EXPECT_GT(names.size(), 40u);
        return names;
    }
};
}  // namespace

TEST_F(ModelSidesTest, NoModelLacksASide) {
    std::vector<std::string> names = Assets::Names("Model");
    EXPECT_GT(names.size(), 1000u);
    for (const std::string& name : names) {
        if (name.ends_with("_shade")) continue;  // only used for shadows
        auto file = ModelStore::Find(name);
        ASSERT_TRUE(file) << name;
        ModelFile model = WithBacks(*file);
        for (Vector2 view : Views(name)) EXPECT_LE(Holes(model, view), Allowed) << name << " has a hole, seen from heading " << view.y;
    }
}

TEST_F(ModelSidesTest, SittingCharactersHaveNoHoles) {
    auto posesOf = [](const std::string& name) -> std::vector<std::string> {
        if (name.starts_with("guest_")) return {"sit_down", "sit", "eat", "leave"};
        if (name.starts_with("tourist_")) return {"sit_down", "leave", "swim"};
        if (name.find("vip") != std::string::npos) return {"sit"};
        return {};  // the other characters never sit
    };
    for (const std::string& name : Movers(true))
        Watch(name, posesOf(name),
              [&](const ModelFile& look, Vector2 view, const Matrix4* pose) { EXPECT_LE(Holes(look, view, pose), 2 * Allowed) << "seen from heading " << view.y; });
}

TEST_F(ModelSidesTest, MovementOpensNoHolesInModels) {
    std::map<std::pair<uint64_t, float>, int> atRest;
    auto check = [&](const ModelFile& look, Vector2 view, const Matrix4* pose) {
        auto [rest, isNew] = atRest.try_emplace({look.id, view.y});
        if (isNew) rest->second = Holes(look, view, nullptr, 2);
        EXPECT_LE(Holes(look, view, pose, 2), rest->second + Opened) << "seen from heading " << view.y;
    };
    for (const std::string& name : Movers(false)) Watch(name, ClipsOf(name), check);
    for (const std::string& name : Movers(true)) Watch(name, {"walk"}, check);
}
