// Lets the models of an object throw flat shadows on the ground.
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"

class ShadowController : public Component {
    REFLECTED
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
FIELDS_OF(ShadowController, Component, m_Light, m_ShadowPlane)

void ShadowController::Start() {
    EvtDispatcher::AddListener(Events::OnMeshChange, {this, &ShadowController::OnMeshChange}, false);
    OnMeshChange();
}

void ShadowController::OnMeshChange() {
    m_LstMat.clear();
    for (Model* model : Object()->GetAllInChildren<Model>()) m_LstMat.emplace_back(model);
    Send();
}

void ShadowController::Update() {
    if (m_Light) Send();
}

void ShadowController::Send() {
    FlatShadow shadow;
    shadow.plane = m_ShadowPlane / glm::length(Vector3(m_ShadowPlane));
    if (m_Light) shadow.along = m_Light->Forward();
    for (const auto& model : m_LstMat)
        if (model) model->SetShadow(shadow);
}
