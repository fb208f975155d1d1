#include "events/shared/EventStrip.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/tween/TweenPlayer.h"
#include "events/shared/BattlePassPanel.h"
#include "events/shared/EventTimeCom.h"
#include "framework/ui/widgets/AnimateSlider.h"
#include "framework/ui/widgets/ButtonInk.h"
#include "models/interfaces/ITutorials.h"
#include "tutorial/TutorialModel.h"

FIELDS_OF(EventStrip, Component, land_, star_, place_, hasCount_)

void EventStrip::Awake() {
    Need<Image>(Object(), "BattlePassBtn")->SetSprite("ui/strip_" + land_);
    Need<Image>(Object(), "Slider")->SetSprite("ui/strip_track_" + land_);
    for (GameObject* place : Need<GameObject>(Object(), "Places")->Children()) place->Get<Image>()->SetSprite(place_.empty() ? "ui/strip_star_" + land_ : place_);
    for (GameObject* star : Need<GameObject>(Object(), "Fire")->Children()) star->Get<Image>()->SetSprite(star_);
    Need<GameObject>(Object(), "CountTxt")->SetActive(hasCount_);
    for (const char* text : {"CountTxt", "Slider/ProcessNum"})
        if (Color ink; ButtonInk::Of(land_, ink)) Need<Text>(Object(), text)->SetOutline(ink, 3);
    for (const char* button : {"BattlePassBtn", "DetailBtn"}) Need<Button>(Object(), button)->OnClick().Add({this, &EventStrip::OnClickBattlePassButton});
    for (Events news : {Events::CloseBattlePassPanel, Events::OnTutorialFinish, Events::OnUpdateUI}) EvtDispatcher::AddListener(news, {this, &EventStrip::Refresh});
}

void EventStrip::Follow(BattlePass& pass, BaseEventsModel* event) {
    pass_ = &pass;
    hasTime_ = event;
    if (event) Need<EventTimeCom>(Object(), "Time")->Follow(*event);
    pass.onPassLvChanged.Add({this, &EventStrip::UpdatePass});
    pass.onProgress.Add({this, &EventStrip::UpdateCumulativeCoin});
    Refresh();
}

void EventStrip::Refresh() {
    if (!pass_) return;
    UpdatePass(pass_->PassLv());
    UpdateCumulativeCoin();
}

void EventStrip::UpdateCumulativeCoin() {
    BigInteger has = pass_->Progress(), target = pass_->GetNextModel().Target;
    Need<AnimateSlider>(Object(), "Slider")->SetValue(Math::Clamp01(NumberUtils::Quotient(has, target)));
    Need<Text>(Object(), "Slider/ProcessNum")->SetText(StringUtils::GetNumStr(has) + "/" + StringUtils::GetNumStr(target));
}

void EventStrip::UpdatePass(int lv) {
    int last = int(pass_->GetAllPass().size());
    Need<Text>(Object(), "CountTxt")->SetText(fmt::format("{}/{}", lv, last));
    for (const char* gift : {"GiftBg", "DetailBtn"}) Need<GameObject>(Object(), gift)->SetActive(lv < last);
    Need<GameObject>(Object(), "Complete")->SetActive(lv >= last);
    ShowStarImage(lv);
    pass_->Report();
    RefreshBattlePassRed();
}

// Marks unclaimed gifts, even after the last level is reached.
void EventStrip::RefreshBattlePassRed() {
    bool isWaiting = pass_->CanClickClaim();
    Need<GameObject>(Object(), "RedPoint")->SetActive(isWaiting);
    Need<TweenPlayer>(Object(), "GiftBg/bg")->SetEnabled(isWaiting);
    RefreshTipHand();
}
void EventStrip::RefreshTipHand() {
    bool isNew = TutorialModel::Inst().At(pass_->look.hint) < 1 && !Service<ITutorials>().IsPanelOpen();
    bool isHandShown = isNew && pass_->CanClickClaim();
    Need<GameObject>(Object(), "Hand")->SetActive(isHandShown);
    Need<GameObject>(Object(), "Time")->SetActive(hasTime_ && !isHandShown);  // they overlap
}

// ---------------------------------------------------------------- stars
// There are ten stars. The eleventh level begins with one star again.
void EventStrip::ShowStarImage(int lv) {
    int before = std::exchange(lastStarLv_, lv);
    if (before == lv) return;
    change_.Kill();
    if (before < 1 || lv < before) ShowPassLv(lv);
    else ShowStarEffect(before, lv);
}

int EventStrip::StarCount(int lv) const {
    int row = Need<GameObject>(Object(), "Fire")->ChildCount();
    return lv < 1 ? 0 : (lv - 1) % row + 1;
}
void EventStrip::ShowPassLv(int lv) { ShowStars(StarCount(lv)); }

void EventStrip::ShowStarEffect(int before, int lv) {
    GameObject* stars = Need<GameObject>(Object(), "Fire");
    int row = stars->ChildCount();
    Sequence change;
    if ((before - 1) / row < (lv - 1) / row)
        for (int i = row; i-- > 0;) change.AppendCallback({this, [this, i] { ShowStars(i); }}).AppendPause(0.05f);
    GameObject* star = stars->Child(StarCount(lv) - 1);
    change.AppendCallback({this, [this, lv, star] {
                               ShowPassLv(lv);
                               star->SetLocalScale(Vector3(0));
                           }});
    change.Append(Tweens::Scale(star, 1.12f, 0.2f).SetEase(Ease::OutBack));
    change.Append(Tweens::Scale(star, 1, 0.1f));
    change_ = change;
}

void EventStrip::ShowStars(int count) {
    GameObject* stars = Need<GameObject>(Object(), "Fire");
    for (int i = 0; i < stars->ChildCount(); ++i) {
        stars->Child(i)->SetActive(i < count);
        stars->Child(i)->SetLocalScale(Vector3(1));
    }
}

// After the first tap, the hand no longer points at the strip.
void EventStrip::OnClickBattlePassButton() {
    if (!pass_) return;
    TutorialModel& tutorials = TutorialModel::Inst();
    if (tutorials.At(pass_->look.hint) < 1) tutorials.SetAt(pass_->look.hint, 1);
    Refresh();
    BattlePassPanel::OpenUI(-1, false);
}
