#include "spare/components/ShadowCom.h"

#include "core/OrrinExtension.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"

FIELDS_OF(ShadowCom, Component, m_plusValue)

void Ground::Add(Ground g) {
    childrens.push_back(std::move(g));
    std::stable_sort(childrens.begin(), childrens.end(), [](const Ground& a, const Ground& b) { return a.groundY < b.groundY; });
}
bool Ground::IsInArea(Vector3 p) const { return OrrinExtension::IsInArea(p, points); }
float Ground::GetYByPos(Vector3 pos) const {
    for (size_t i = childrens.size(); i-- > 0;)
        if (childrens[i].IsInArea(pos)) return childrens[i].groundY;
    return groundY;
}

GameObject* ShadowCom::CreateShadow(float p, GameObject* t, Ground g) {
    GameObject* shadow = Templates::Build("BallShadow");
    if (!shadow) return nullptr;
    auto* com = shadow->GetOrAdd<ShadowCom>();
    com->m_plusValue = p;
    com->m_target = t;
    com->m_ground = std::make_unique<Ground>(std::move(g));
    return shadow;
}

void ShadowCom::FixedUpdate() {
    if (!m_target || !m_ground) return;
    constexpr float Above = 0.01f;
    Vector3 target = m_target->Position();
    float y = m_ground->GetYByPos(Object()->Position()) + Above;
    Object()->SetPosition({target.x, y, target.z});
    Object()->SetLocalScale(Vector3(m_target->ActiveInHierarchy() ? m_plusValue / (target.y - y + 1) : 0));
}
