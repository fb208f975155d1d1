#pragma once
// Lets the models of an object throw flat shadows on the ground.
#include "engine/scene/Object.h"

class EventArgs;
class Model;

class ShadowController : public Component {
    LISTED
public:
    void Start() override;
    void Update() override;

private:
    void OnMeshChange();
    void Send();
    Ref<GameObject> m_Light;  // shines the way it looks; without one it is the sun
    std::vector<Ref<Model>> m_LstMat;
    Vector4 m_ShadowPlane{0, 0.4f, 0, 0.02f};  // its normal, of any length, and how far along that it lies: at first the water's waves
};
