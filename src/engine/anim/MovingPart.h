#pragma once
// A part of the model above it, as an object: <MovingPart name="Rotor"/>. It can be found by its name, turned, tweened and
// switched off, and what hangs on it rides along. While a clip moves the part, the object follows instead.
#include "engine/scene/Object.h"

class Model;

class MovingPart : public Component {
    REFLECTED
public:
    void Awake() override;
    void OnDestroy() override;

private:
    friend class ClipPlayer;
    friend class Model;
    void Join(Model& model);
    void Follow(const Matrix4& world);
    std::string part_;    // when the object has another name
    Ref<Model> model_;
    int index_ = -1;
    uint64_t below_ = 0;  // the part and all that hang on it, a bit for each
};
