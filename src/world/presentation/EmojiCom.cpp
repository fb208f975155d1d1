#include "world/presentation/EmojiCom.h"

#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"

FIELDS_OF(EmojiCom, Component, emojis_, playInteral_, height_, autoPlayLoopEmoji_)

void EmojiCom::OnEnable() {
    if (autoPlayLoopEmoji_) PlayLoopRandomEmoji();
}

void EmojiCom::PlayRandomEmoji() {
    if (Clock::Now() < next_) return;
    next_ = Clock::Now() + playInteral_;
    if (!DataStatic::isSceneChange() && !emojis_.empty()) PlayEmoji(Random::Shared().Range(0, int(emojis_.size())));
}

// It pops up, rises a little and shrinks away.
void EmojiCom::PlayEmoji(int index) {
    if (index < 0 || size_t(index) >= emojis_.size() || !IsActiveAndEnabled()) return;
    GameObject* mood = Templates::Build("Emoji", Object());
    Need<WorldSprite>(mood)->SetSprite(emojis_[size_t(index)]);
    mood->SetLocalPosition({0, height_, 0});
    mood->SetLocalScale(Vector3(0));
    Tweens::Scale(mood, 1, 0.35f).SetEase(Ease::OutBack, 2.5f);
    Tweens::LocalMove(mood, {0, height_ + 0.5f, 0}, 1.6f).SetEase(Ease::OutQuad);
    Tweens::Scale(mood, 0, 0.25f).SetEase(Ease::InBack).SetDelay(1.45f).OnComplete({mood, [mood] { mood->Destroy(); }});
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
