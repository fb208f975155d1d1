#include "engine/render/SceneLight.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"

FIELDS_OF(SceneLight, Component, sky_, ground_, sun_)

namespace {
struct Present {
    Ref<SceneLight> light;
};
}  // namespace

void SceneLight::OnEnable() { Context::Of<Present>().light = this; }

WorldLight SceneLight::Current() {
    const Ref<SceneLight>& light = Context::Of<Present>().light;
    if (!light || !light->IsActiveAndEnabled()) return {};
    return {light->sky_, light->ground_, light->sun_};
}
