#pragma once
// A baked model: a tree of named rigid parts with their triangles, in the engine's left-handed axes (y up, z forward, metres). It is plain
// data, so clips, game code and tests can read it without a display. WorldMesh makes each frame's triangles from it.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

enum class ModelMaterial : uint8_t {
    Paint,  // vertex colours in the scene's light
    Belt,   // like Paint, times a repeating texture that can slide: belts and dice
    Water,  // unlit; the vertex's alpha says how far the slow waves move it
    Blob,   // soft shade: multiplies what is behind
    Glow,   // unlit, blended by alpha
};

struct ModelVertex {
    Vector3 position;    // relative to the part
    int8_t normal[4];    // 127 is 1
    uint16_t color[4];   // linear light, 65535 is 1
    Vector2 uv;
};

struct ModelPart {
    std::string name;
    int parent = -1;  // an earlier part; -1 for the root
    Vector3 position{0, 0, 0};
    Quaternion turn{1, 0, 0, 0};
    Vector3 scale{1, 1, 1};
};

// The triangles of one part that share a material.
struct ModelMesh {
    int part = 0;
    ModelMaterial material = ModelMaterial::Paint;
    uint32_t firstVertex = 0, vertexCount = 0;
    uint32_t firstIndex = 0, indexCount = 0;  // the mesh's indices are relative to firstVertex
    Vector3 center{0, 0, 0}, half{0, 0, 0};   // centre and half size of the bounding box, relative to the part; filled by LoadModel()
};

struct ModelFile {
    std::vector<ModelPart> parts;  // the first is the root; parents come before their children
    std::vector<ModelMesh> meshes;
    std::vector<ModelVertex> vertices;
    std::vector<uint16_t> indices;       // three for each triangle, clockwise seen from outside
    Vector3 min{0, 0, 0}, max{0, 0, 0};  // bounding box of the whole model at rest
    std::vector<Matrix4> rest;  // the result of RestPose(); filled by LoadModel()
    uint64_t id = 0;  // different for every model that this process loads

    int FindPart(std::string_view name) const;  // -1 when there is no such part
    // Each part's place at rest, relative to the model.
    std::vector<Matrix4> RestPose() const;
    // A part's place relative to its parent.
    static Matrix4 Place(const Vector3& position, const Quaternion& turn, const Vector3& scale);
};

// Null when the bytes aren't a valid model; `error` then says why.
std::shared_ptr<const ModelFile> LoadModel(std::string_view bytes, std::string& error);
// Returns the bytes that LoadModel() reads. Computes the bounding box.
std::string SaveModel(const ModelFile& model);
