#include "world/presentation/ShadowController.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"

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
