#include "world/presentation/EmojiCom.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"

FIELDS_OF(EmojiCom, Component, emojis, autoPlayLoopEmoji, playInteral, height_)

void EmojiCom::Show(GameObject& somebody, int mood, Vector3 above, float size) {
    constexpr float Seconds = 1.8f;
    if (!Mgr::effectMgr()) return;
    GameObject* shown = Mgr::effectMgr()->CreateEffect("Emoji", somebody.Position() + above * somebody.WorldScale().y, true, Seconds);
    auto* face = shown ? shown->Get<WorldSprite>() : nullptr;
    if (!face) return;
    face->SetSprite(fmt::format("emoji_{}", mood));
    shown->SetParent(&somebody);
    shown->SetLocalScale(Vector3(0.1f));
    Tweens::Scale(shown, size, 0.35f).SetEase(Ease::OutBack);
    Tweens::Scale(shown, 0.0f, 0.25f).SetEase(Ease::InBack).SetDelay(Seconds - 0.3f);
}

void EmojiCom::PlayRandomEmoji() {
    if (isPlayingEmoji) return;
    isPlayingEmoji = true;
    Pause();
    if (!DataStatic::isSceneChange() && !emojis.empty()) PlayEmoji(Random::Shared().Range(0, int(emojis.size())));
}

void EmojiCom::PlayEmoji(int index) {
    if (index >= 0 && index < int(emojis.size())) Show(*Object(), emojis[size_t(index)], {0, height_, 0});
}

Routine EmojiCom::Pause() {
    co_await Seconds(playInteral);
    isPlayingEmoji = false;
}

void EmojiCom::OnEnable() {
    if (autoPlayLoopEmoji) PlayLoopRandomEmoji();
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
