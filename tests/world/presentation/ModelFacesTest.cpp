// Two faces in the same place flicker when the camera moves, because sometimes one and sometimes the other is nearer.
#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"

namespace {
// Searches the models at rest for overlapping faces of different colours. FacesOf() turns a model
// into triangles in one common space, and the test pairs those whose boxes meet and which face the
// same way. Shared() measures the overlap of a pair, and IsSeen() asks IsHidden() whether its
// middle is visible from a camera direction. The visible overlaps of a model are added up and
// compared with Unnoticed.
constexpr float Apart = 0.001f;     // metres; two faces with a larger distance don't flicker
constexpr float Unnoticed = 0.01f;  // square metres
constexpr float Alike = 30;         // difference of two colours, of 765 at most; smaller ones aren't visible
// Direction to the camera, for a heading of 0.
const Vector3 Sideways = glm::normalize(Vector3(0, std::sin(Math::Radians(35)), std::cos(Math::Radians(35))));

// A triangle at rest. `normal` has length 1 and follows the order of the corners; `low` and `high`
// span the box that quickly rules out distant pairs.
struct Face {
    std::array<Vector3, 3> corners;
    Vector3 normal, low, high;
    Vector3 color;  // red, green and blue as on the screen, from 0 to 255
};

// Approximates the screen's gamma: a linear 0.5 becomes about 186, not 128, so differences are
// judged as they are seen.
Vector3 OnScreen(Vector3 linear) { return glm::pow(linear, Vector3(1 / 2.2f)) * 255.0f; }

bool LookAlike(const Face& a, const Face& b) {
    Vector3 difference = glm::abs(a.color - b.color);
    return difference.x + difference.y + difference.z < Alike;
}

std::vector<Face> FacesOf(const ModelFile& model) {
    std::vector<Face> faces;
    for (const ModelMesh& mesh : model.meshes) {
        if (mesh.material != ModelMaterial::Paint && mesh.material != ModelMaterial::Belt) continue;
        // The indices of a mesh count from its first vertex.
        const ModelVertex* corners = &model.vertices[mesh.firstVertex];
        const Matrix4& place = model.rest[size_t(mesh.part)];
        for (uint32_t i = 0; i < mesh.indexCount; i += 3) {
            Face face;
            Vector3 light(0);
            for (uint32_t k = 0; k < 3; ++k) {
                const ModelVertex& v = corners[model.indices[mesh.firstIndex + i + k]];
                // The rest matrix of the mesh's part brings faces of different parts into the same
                // space.
                face.corners[k] = place * Vector4(v.position, 1);
                light += Vector3(v.color[0], v.color[1], v.color[2]) / (3 * 65535.0f);
            }
            face.color = OnScreen(light);
            const auto& [a, b, c] = face.corners;
            Vector3 across = glm::cross(b - a, c - a);
            float area = glm::length(across) / 2;
            // Below 1 square centimetre. This also drops triangles without area, which would cause
            // a division by zero below.
            if (area < Unnoticed / 100) continue;
            face.normal = across / (2 * area);
            if (face.normal.y < -0.8f) continue;  // the camera never looks from below
            face.low = glm::min(glm::min(a, b), c);
            face.high = glm::max(glm::max(a, b), c);
            faces.push_back(face);
        }
    }
    return faces;
}

// Area and middle of the part of `b` that covers `a`, seen along the normal of `a`. Parts further than Apart from the plane of `a` don't count.
std::pair<float, Vector3> Shared(const Face& a, const Face& b) {
    std::vector<Vector3> ring(b.corners.begin(), b.corners.end()), next;
    // Cuts the ring at a plane and keeps the side where dot(normal, p) <= limit. Where an edge
    // crosses the plane, a new corner is added: with dp = 3 and dq = -1, at 3/4 of the way from p
    // to q.
    auto keep = [&](Vector3 normal, float limit) {
        next.clear();
        for (size_t i = 0; i < ring.size(); ++i) {
            Vector3 p = ring[i], q = ring[(i + 1) % ring.size()];
            float dp = limit - glm::dot(normal, p), dq = limit - glm::dot(normal, q);
            if (dp >= 0) next.push_back(p);
            if ((dp >= 0) != (dq >= 0)) next.push_back(glm::mix(p, q, dp / (dp - dq)));
        }
        ring.swap(next);
    };
    float level = glm::dot(a.normal, a.corners[0]);
    // These two cuts leave the layer from Apart below to Apart above the plane of `a`.
    keep(a.normal, level + Apart);
    keep(-a.normal, Apart - level);
    for (size_t i = 0; i < 3 && ring.size() > 2; ++i) {
        // Points out of the triangle, in its plane. Its length doesn't matter, because the limit
        // is scaled equally.
        Vector3 out = glm::cross(a.corners[(i + 1) % 3] - a.corners[i], a.normal);
        keep(out, glm::dot(out, a.corners[i]));
    }
    if (ring.size() < 3) return {0, {}};
    Vector3 across(0), middle(0);
    // The ring is flat and convex, so the triangles of this fan add up to its area, and the mean
    // of its corners lies inside it.
    for (size_t i = 1; i + 1 < ring.size(); ++i) across += glm::cross(ring[i] - ring[0], ring[i + 1] - ring[0]);
    for (Vector3 p : ring) middle += p / float(ring.size());
    return {glm::length(across) / 2, middle};
}

bool IsHidden(const std::vector<Face>& faces, Vector3 point, Vector3 way) {
    for (const Face& f : faces) {
        float toward = glm::dot(f.normal, way);
        // Faces turned away from the camera aren't drawn and hide nothing. This also prevents a
        // division by zero.
        if (toward <= 0) continue;
        float distance = glm::dot(f.normal, f.corners[0] - point) / toward;
        // Skips faces behind the point and those right at it, such as the overlapping pair itself.
        if (distance < 2 * Apart) continue;
        Vector3 p = point + way * distance;
        bool inside = true;
        for (size_t i = 0; i < 3 && inside; ++i) inside = glm::dot(glm::cross(f.corners[(i + 1) % 3] - f.corners[i], p - f.corners[i]), f.normal) >= 0;
        if (inside) return true;
    }
    return false;
}

bool IsSeen(const std::vector<Face>& faces, const Face& face, Vector3 point) {
    // Three headings, 120 degrees apart; one clear view is enough.
    for (float heading : {45.0f, -75.0f, 165.0f}) {
        Vector3 way = Math::FromEuler({0, heading, 0}) * Sideways;
        // At 0.1 or less, the face is seen at under 6 degrees, almost edge-on. The point is lifted
        // off the surface before the search.
        if (glm::dot(way, face.normal) > 0.1f && !IsHidden(faces, point + face.normal * Apart, way)) return true;
    }
    return false;
}
}  // namespace

TEST(ModelFacesTest, NoFacesFlicker) {
    Context context;
    Assets::SetFolders("build/content", "");
    std::vector<std::string> names = Assets::Names("Model");
    // Without this, a missing content folder would let the test pass with nothing checked.
    EXPECT_GT(names.size(), 1000u);
    for (const std::string& name : names) {
        if (name.ends_with("_shade")) continue;  // only used for shadows
        auto model = ModelStore::Find(name);
        ASSERT_TRUE(model) << name;
        std::vector<Face> faces = FacesOf(*model);
        // In this order, the inner loop can end at the first face that doesn't start before the
        // end of face i.
        std::ranges::sort(faces, {}, [](const Face& f) { return f.low.x; });
        float flickers = 0;
        Vector3 where(0);
        for (size_t i = 0; i < faces.size(); ++i)
            for (size_t k = i + 1; k < faces.size() && faces[k].low.x < faces[i].high.x; ++k) {
                const Face &a = faces[i], &b = faces[k];
                if (b.low.y > a.high.y + Apart || a.low.y > b.high.y + Apart || b.low.z > a.high.z + Apart || a.low.z > b.high.z + Apart) continue;
                // 0.999 allows about 2.6 degrees between the normals.
                if (glm::dot(a.normal, b.normal) < 0.999f || LookAlike(a, b)) continue;
                auto [size, middle] = Shared(a, b);
                if (size < Unnoticed / 100 || !IsSeen(faces, a, middle)) continue;
                // Only the first place is kept, for the message.
                if (flickers == 0) where = middle;
                flickers += size;
            }
        EXPECT_LE(flickers, Unnoticed) << name << " flickers at " << where.x << " " << where.y << " " << where.z;
    }
}
