#include "engine/anim/MovingPart.h"

#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/render/ModelFile.h"

FIELDS_OF(MovingPart, Component, part_)

void MovingPart::Awake() {
    Model* model = Object()->Parent() ? Object()->Parent()->GetInParent<Model>() : nullptr;
    if (model)
        Join(*model);
    else
        Log::Error("{}: a MovingPart needs a Model above it", Object()->Path());
}

void MovingPart::OnDestroy() {
    Model* model = model_.Get();
    if (!model) return;
    std::erase(model->moving_, this);
    model->pose.clear();  // returns the part to its rest position
}

// Places the object like the resting part, but keeps a position, rotation or scale that the object already has.
void MovingPart::Join(Model& model) {
    const ModelFile* file = model.File();
    index_ = file ? file->FindPart(part_.empty() ? Name() : part_) : -1;
    if (model_ != &model) model.moving_.push_back(this);
    model_ = &model;
    below_ = 0;
    if (index_ < 0) {
        if (file) Log::Error("{}: the model '{}' has no such part", Object()->Path(), model.ModelName());
        return;
    }
    for (size_t i = size_t(index_); i < std::min<size_t>(file->parts.size(), 64); ++i) {
        int parent = file->parts[i].parent;
        if (int(i) == index_ || (parent >= 0 && below_ >> parent & 1)) below_ |= 1ull << i;
    }
    Vector3 place = Object()->LocalPosition(), scale = Object()->LocalScale();
    Quaternion turn = Object()->LocalRotation();
    Follow(model.Object()->WorldMatrix() * file->rest[size_t(index_)]);
    if (place != Vector3(0)) Object()->SetLocalPosition(place);
    if (scale != Vector3(1)) Object()->SetLocalScale(scale);
    if (turn != Quaternion(1, 0, 0, 0)) Object()->SetLocalRotation(turn);
}

void MovingPart::Follow(const Matrix4& world) {
    Matrix4 local = glm::inverse(Object()->Parent()->WorldMatrix()) * world;
    Vector3 scale(glm::length(Vector3(local[0])), glm::length(Vector3(local[1])), glm::length(Vector3(local[2])));
    Object()->SetLocalPosition(Vector3(local[3]));
    Object()->SetLocalScale(scale);
    if (std::min({scale.x, scale.y, scale.z}) < 1e-5f) return;  // a part that is scaled to nothing has no direction
    Object()->SetLocalRotation(glm::quat_cast(glm::mat3(Vector3(local[0]) / scale.x, Vector3(local[1]) / scale.y, Vector3(local[2]) / scale.z)));
}
