#include "world/presentation/EmojiCom.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"

FIELDS_OF(EmojiCom, Component, auto_, gap_)

void EmojiCom::Show(GameObject& somebody, int mood) {
    constexpr float Seconds = 1.8f, Height = 2.5f;
    if (!Mgr::effectMgr()) return;
    GameObject* shown = Mgr::effectMgr()->CreateEffect("Emoji", somebody.Position() + Vector3(0, Height, 0), true, Seconds);
    auto* face = shown ? shown->Get<WorldSprite>() : nullptr;
    if (!face) return;
    face->SetSprite(fmt::format("emoji_{}", std::clamp(mood, 0, Count - 1)));
    shown->SetParent(&somebody);
    shown->SetLocalScale(Vector3(0.1f));
    Tweens::Scale(shown, 1, 0.35f).SetEase(Ease::OutBack);
    Tweens::Scale(shown, 0.0f, 0.25f).SetEase(Ease::InBack).SetDelay(Seconds - 0.3f);
}

void EmojiCom::PlayRandomEmoji() {
    if (isPlaying_) return;
    isPlaying_ = true;
    Pause();
    if (!DataStatic::isSceneChange()) PlayEmoji(Random::Shared().Range(0, Count));
}

Routine EmojiCom::Pause() {
    co_await Seconds(gap_);
    isPlaying_ = false;
}

void EmojiCom::OnEnable() {
    if (auto_) PlayLoopRandomEmoji();
}

void EmojiCom::PlayLoopRandomEmoji() {
    loop_.Stop();
    loop_ = Loop();
}

Routine EmojiCom::Loop() {
    for (;;) {
        PlayRandomEmoji();
        co_await Seconds(Random::Shared().Range(10.0f, 15.0f));
    }
}
