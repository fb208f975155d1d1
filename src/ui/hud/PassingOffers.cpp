#include "ui/hud/PassingOffers.h"

#include "engine/Context.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/Texts.h"
#include "ui/dialogs/PromptPopPanel.h"

namespace {
struct Places {
    std::array<Ref<IPassingOffer>, size_t(ePassing::Count)> offers;
};
IPassingOffer* At(ePassing place) { return Context::Of<Places>().offers[size_t(place)].Get(); }
PassingOffer LookAt(ePassing place) { return At(place) ? At(place)->Look() : PassingOffer(); }
}  // namespace

void PassingOffers::Place(ePassing place, IPassingOffer* offer) { Context::Of<Places>().offers[size_t(place)] = offer; }

PassingOffers::PassingOffers(GameObject& center) {
    for (size_t i = 0; i < buttons_.size(); ++i) {
        auto place = ePassing(i);
        bool isPack = place < ePassing::SailingAdventure;
        std::string path = fmt::format("{}/{}{}", isPack ? "PacksLygp" : "ActivityLygp", EnumName(place), isPack ? "Button" : "EventsButton");
        buttons_[i] = Need<GameObject>(&center, path);
        Need<Button>(buttons_[i].Get())->OnClick().Add({this, [place] { Open(place); }});
    }
    Step();
}

void PassingOffers::Step() {
    for (size_t i = 0; i < buttons_.size(); ++i)
        if (At(ePassing(i))) Show(*buttons_[i], LookAt(ePassing(i)));
}

void PassingOffers::Open(ePassing place) {
    PassingOffer::State state = LookAt(place).state;
    if (state == PassingOffer::State::Preview) PromptPopPanel::ShowStr(Localized("MainPanel_NotYet"));
    else if (state != PassingOffer::State::Away) At(place)->Open();
}

std::string PassingOffers::TimeLeft(double seconds) {
    int64_t left = std::max(int64_t(seconds), int64_t(0)), day = 86400;
    if (left > day) return fmt::format("{}d {}h", left / day, left % day / 3600);
    return fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}

void PassingOffers::Show(GameObject& button, const PassingOffer& offer) {
    using State = PassingOffer::State;
    button.SetActive(offer.state != State::Away);
    if (offer.state == State::Away) return;
    auto* picture = Need<Image>(&button, "IconImg");
    if (!offer.picture.empty()) picture->SetSprite(offer.picture);
    picture->SetEffect(offer.state == State::Open ? Graphic::Effect::Normal : Graphic::Effect::GreyFaded);
    Need<Text>(&button, "Capsule/TimeTxt")->SetText(offer.state == State::Preview ? Localized("MainPanel_Soon") : TimeLeft(offer.secondsLeft));
    if (GameObject* hand = button.Find("Hand")) hand->SetActive(offer.isNew && offer.state != State::Preview);
    if (GameObject* tag = button.Find("Hot")) {
        tag->SetActive(offer.discount > 0);
        Need<Text>(tag, "HotTxt")->SetText(fmt::format("-{:.0f}%", offer.discount * 100));
    }
}
