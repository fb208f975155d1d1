#include "events/shared/EventStrip.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/tween/TweenPlayer.h"
#include "events/shared/BattlePassPanel.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/ButtonInk.h"
#include "missions/events/EventWindow.h"
#include "models/neighbours/ITutorials.h"
#include "tutorial/TutorialModel.h"
#include "ui/hud/PassingOffers.h"

FIELDS_OF(EventStrip, Component, land_, star_, place_, hasCount_)

void EventStrip::Awake() {
    Need<Image>(Object(), "BattlePassBtn")->SetSprite("ui/strip_" + land_);
    Need<Image>(Object(), "Slider")->SetSprite("ui/strip_track_" + land_);
    for (GameObject* place : Need<GameObject>(Object(), "Places")->Children()) place->Get<Image>()->SetSprite(place_.empty() ? "ui/strip_star_" + land_ : place_);
    for (GameObject* star : Need<GameObject>(Object(), "Fire")->Children()) star->Get<Image>()->SetSprite(star_);
    Need<GameObject>(Object(), "CountTxt")->SetActive(hasCount_);
    for (const char* text : {"CountTxt", "Slider/ProcessNum"})
        if (Color ink; ButtonInk::Of(land_, ink)) Need<Text>(Object(), text)->SetOutline(ink, 3);
    for (const char* button : {"BattlePassBtn", "DetailBtn"}) Need<Button>(Object(), button)->OnClick().Add({this, &EventStrip::OpenPass});
    for (Events news : {Events::CloseBattlePassPanel, Events::OnTutorialFinish, Events::OnUpdateUI}) EvtDispatcher::AddListener(news, {this, &EventStrip::Refresh}, false);
}

void EventStrip::Follow(BattlePass& pass, BaseEventsModel* event) {
    pass_ = &pass;
    event_ = event;
    Refresh();
    ShowTime();
}

void EventStrip::OnEnable() { Tick(); }
Routine EventStrip::Tick() {
    for (;;) {
        ShowTime();
        co_await Seconds(1);
    }
}

void EventStrip::Refresh() {
    if (!pass_) return;
    pass_->Report();
    ShowLevel();
    BigInteger has = pass_->Progress(), target = pass_->GetNextModel().Target;
    Need<AnimateSlider>(Object(), "Slider")->SetValue(Math::Clamp01(NumberUtils::Quotient(has, target)));
    Need<Text>(Object(), "Slider/ProcessNum")->SetText(StringUtils::GetNumStr(has) + "/" + StringUtils::GetNumStr(target));
    bool isWaiting = pass_->CanClickClaim();
    Need<GameObject>(Object(), "RedPoint")->SetActive(isWaiting);  // also when all levels are reached
    Need<TweenPlayer>(Object(), "GiftBg/bg")->SetEnabled(isWaiting);
    bool isNew = TutorialModel::Inst().At(pass_->look.hint) < 1 && !Ask<ITutorials>().IsPanelOpen();
    Need<GameObject>(Object(), "Hand")->SetActive(isWaiting && isNew);
}

// Ten stars: who has them all begins a new row.
void EventStrip::ShowLevel() {
    int level = pass_->PassLv(), last = int(pass_->GetAllPass().size());
    Need<Text>(Object(), "CountTxt")->SetText(fmt::format("{}/{}", level, last));
    for (const char* gift : {"GiftBg", "DetailBtn"}) Need<GameObject>(Object(), gift)->SetActive(level < last);
    Need<GameObject>(Object(), "Complete")->SetActive(level >= last);
    int before = std::exchange(level_, level);
    if (before == level) return;
    change_.Kill();
    GameObject* stars = Need<GameObject>(Object(), "Fire");
    int row = stars->ChildCount(), lit = level < 1 ? 0 : (level - 1) % row + 1;
    if (before < 1 || level < before) return Light(lit);
    Sequence change;
    if ((before - 1) / row < (level - 1) / row)
        for (int i = row; i-- > 0;) change.AppendCallback({this, [this, i] { Light(i); }}).AppendPause(0.05f);
    GameObject* star = stars->Child(lit - 1);
    change.AppendCallback({this, [this, lit, star] {
                               Light(lit);
                               star->SetLocalScale(Vector3(0));
                           }});
    change.Append(Tweens::Scale(star, 1.12f, 0.2f).SetEase(Ease::OutBack));
    change.Append(Tweens::Scale(star, 1, 0.1f));
    change_ = change;
}

void EventStrip::Light(int count) {
    GameObject* stars = Need<GameObject>(Object(), "Fire");
    for (int i = 0; i < stars->ChildCount(); ++i) {
        stars->Child(i)->SetActive(i < count);
        stars->Child(i)->SetLocalScale(Vector3(1));
    }
}

void EventStrip::ShowTime() {
    if (!event_) return;
    constexpr double LastDay = 86400;
    double seconds = event_->GetLeftTime();
    GameObject* capsule = Need<GameObject>(Object(), "Time");
    capsule->SetActive(seconds > 0);
    capsule->Get<Image>()->SetSprite(seconds > LastDay ? "ui/time" : "ui/time_last");
    Need<Text>(capsule, "TimeTxt")->SetText(PassingOffers::TimeLeft(seconds));
}

// Who has opened it once needs no hand any more.
void EventStrip::OpenPass() {
    if (!pass_) return;
    TutorialModel& lessons = TutorialModel::Inst();
    if (lessons.At(pass_->look.hint) < 1) lessons.SetAt(pass_->look.hint, 1);
    Refresh();
    BattlePassPanel::OpenUI(-1, false);
}
