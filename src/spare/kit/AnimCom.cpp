#include "spare/kit/AnimCom.h"

#include "engine/data/Fields.h"

namespace VelmGames {
FIELDS_OF(AnimCom, Component)

void AnimCom::Play(const std::string& aName, float speed) {
    if (auto* anim = Object()->Get<ClipPlayer>()) anim->Play(aName, speed);
}
bool AnimCom::IsPlaying(const std::string& aName) const {
    auto* anim = Object()->Get<ClipPlayer>();
    return anim && anim->IsPlaying(aName);
}
}  // namespace VelmGames
