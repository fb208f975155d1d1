/*
 * Connects the entrance buttons of the main panel with the offers that features have placed. The
 * offers live in a table in the Context, so a feature can place one without knowing whether the
 * buttons exist. The constructor finds the buttons by the names of the enum's values. Step() then
 * asks the placed offers for their current state and passes it to Show(), which hands event worlds
 * on to ShowWorld(). A tap asks for the state again, so it doesn't rely on what was drawn up to a
 * second ago.
 */
#include "ui/management/TimedOffers.h"

#include "core/TimeUtils.h"
#include "engine/Context.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "ui/management/ManagerRoastPanel.h"

namespace {
struct Places {
    // Indexed by eTimedOffer. An entry is null while no feature has placed an offer there.
    std::array<Ref<ITimedOffer>, size_t(eTimedOffer::Count)> offers;
};
ITimedOffer* At(eTimedOffer place) { return Context::Of<Places>().offers[size_t(place)].Get(); }
// Without a placed offer, the result is a default TimedOffer, whose state is Away. Callers can
// read it without a null check.
TimedOffer OfferAt(eTimedOffer place) { return At(place) ? At(place)->GetOffer() : TimedOffer(); }
}  // namespace

// A later call for the same place replaces the earlier offer, and null removes it.
void TimedOffers::Place(eTimedOffer place, ITimedOffer* offer) { Context::Of<Places>().offers[size_t(place)] = offer; }

TimedOffers::TimedOffers(GameObject& center) {
    for (size_t i = 0; i < buttons_.size(); ++i) {
        auto place = eTimedOffer(i);
        // The order in eTimedOffer decides: everything before SailingAdventure is a pack. A new
        // pack must therefore be inserted before it.
        bool isPack = place < eTimedOffer::SailingAdventure;
        // Gives "PacksLygp/GiftBagButton" for a pack and
        // "ActivityLygp/AquariumAdventureEventsButton" for an event. Renaming a value of the enum
        // thus requires renaming the object in the template.
        std::string path = fmt::format("{}/{}{}", isPack ? "PacksLygp" : "ActivityLygp", EnumName(place), isPack ? "Button" : "EventsButton");
        buttons_[i] = Need<GameObject>(&center, path);
        Need<Button>(buttons_[i].Get())->OnClick().Add({this, [place] { Open(place); }});
    }
    // Fills in the buttons at once instead of leaving them as in the template until the first
    // second has passed.
    Step();
}

void TimedOffers::Step() {
    for (size_t i = 0; i < buttons_.size(); ++i)
        if (At(eTimedOffer(i))) Show(*buttons_[i], eTimedOffer(i), OfferAt(eTimedOffer(i)));
}

// During a preview, the tap leads to the wharf's roast panel and not to the feature. Over still
// opens the feature, because a reward may be waiting.
void TimedOffers::Open(eTimedOffer place) {
    TimedOffer::State state = OfferAt(place).state;
    if (state == TimedOffer::State::Preview) ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::MapButton);
    else if (state != TimedOffer::State::Away) At(place)->Open();
}

std::string TimedOffers::TimeLeft(double seconds) {
    // Time that has run out is shown as 00:00:00, never as a negative number.
    int64_t left = std::max(int64_t(seconds), int64_t(0)), day = 86400;
    // The helper is given minutes. Exactly one day isn't more than a day, so 86400 seconds become
    // "24:00:00".
    if (left > day) return TimeUtils::GetDateTimeStr(int(left / 60));
    // For 34880 seconds: 9 hours, 34880 / 60 % 60 = 41 minutes and 20 seconds, so "09:41:20".
    return fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}

// The picture of an entrance that isn't open is grey. After the event, the button also shows a gift, because a reward can still be collected there.
void TimedOffers::ShowWorld(GameObject& button, eTimedOffer place, const TimedOffer& offer) {
    using State = TimedOffer::State;
    // In the order of eTimedOffer, starting with SailingAdventure. The assertion below checks only
    // the number of entries, not their order.
    static constexpr struct {
        const char *open, *closed;
    } pictures[] = {{"sailing", "event_dis"}, {"Aquarium", "Aquarium_dis"}, {"christmas", "Christmas_dis"}, {"LegoLand", "LegoLand_dis"}};
    static_assert(std::size(pictures) == size_t(eTimedOffer::Count) - size_t(eTimedOffer::SailingAdventure),
                  "each event world needs its pictures here; in eTimedOffer, packs come before SailingAdventure");
    constexpr double LastDay = 86400;
    // AquariumAdventure is value 6 and SailingAdventure 5, so its pictures are at index 1. A pack
    // would give an index outside the table, so packs must not get here.
    const auto& picture = pictures[size_t(place) - size_t(eTimedOffer::SailingAdventure)];
    bool isSoon = offer.state == State::Preview;
    Need<Image>(&button)->SetSprite(fmt::format("Main/entrance_{}", offer.state == State::Open ? picture.open : picture.closed));
    Need<GameObject>(&button, "Gift")->SetActive(offer.state == State::Over);
    Need<GameObject>(&button, "Hand")->SetActive(offer.isNew && !isSoon && !Service<ITutorials>().IsPanelOpen());
    // The picture for the last day needs an open event: after the event, secondsLeft may be small
    // too, but the usual picture is shown.
    Need<Image>(&button, "Capsule")->SetSprite(isSoon ? "ui/time_soon" : offer.state == State::Open && offer.secondsLeft < LastDay ? "ui/time_last" : "ui/time");
    Need<Text>(&button, "Capsule/TimeTxt")->SetColor(isSoon ? Color(0.08f, 0.27f, 0.36f, 1) : Color(1, 1, 1, 1));
}

void TimedOffers::Show(GameObject& button, eTimedOffer place, const TimedOffer& offer) {
    using State = TimedOffer::State;
    button.SetActive(offer.state != State::Away);
    // The other parts of a hidden button aren't updated. They are filled in when the offer
    // appears.
    if (offer.state == State::Away) return;
    Need<Text>(&button, "Capsule/TimeTxt")->SetText(offer.state == State::Preview ? Localized("MainPanel_Soon") : TimeLeft(offer.secondsLeft));
    if (place >= eTimedOffer::SailingAdventure) return ShowWorld(button, place, offer);
    // Without a picture, the button keeps the sprite that it has now.
    if (!offer.picture.empty()) Need<Image>(&button, "IconImg")->SetSprite(offer.picture);
    GameObject* tag = Need<GameObject>(&button, "Hot");
    tag->SetActive(offer.discount > 0);
    // A discount is a fraction: 0.3 becomes "-30%".
    Need<Text>(tag, "HotTxt")->SetText(fmt::format("-{:.0f}%", offer.discount * 100));
}
