#pragma once
// Small models for tests.
#include <gtest/gtest.h>

#include "engine/render/ModelFile.h"

// Adds a horizontal rectangle that is visible from above, with its centre at the part's origin.
inline void AddPlate(ModelFile& model, int part, Vector2 half, std::array<uint16_t, 4> color, ModelMaterial material = ModelMaterial::Paint) {
    model.meshes.push_back({part, material, uint32_t(model.vertices.size()), 4, uint32_t(model.indices.size()), 6});
    for (Vector2 p : {Vector2(-half.x, -half.y), {-half.x, half.y}, half, {half.x, -half.y}})
        model.vertices.push_back({{p.x, 0, p.y}, {0, 127, 0, 0}, {color[0], color[1], color[2], color[3]}, p});
    for (uint16_t i : {0, 1, 2, 0, 2, 3}) model.indices.push_back(i);
}

inline std::shared_ptr<const ModelFile> Loaded(const ModelFile& model) {
    std::string error;
    auto loaded = LoadModel(SaveModel(model), error);
    EXPECT_TRUE(loaded) << error;
    return loaded;
}
