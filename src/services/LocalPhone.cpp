#include "services/LocalPhone.h"

#include <thread>

#include "engine/data/Json.h"
#include "engine/platform/Device.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "services/NewId.h"
#include "services/PhoneSetup.h"

Routine OnOtherThread(Tracked&, float seconds, std::function<void()> work) {
    co_await RealSeconds(seconds);
    std::thread(std::move(work)).join();
}

void LocalScreen::Begin() {
    Fit();
    Device::OnScreenChanged().Add({this, &LocalScreen::Fit});
}
void LocalScreen::Fit() {
    constexpr int Older = 27;
    const PhoneSetup& phone = PhoneSetup::Get();
    if (phone.notchHeight <= 0 || phone.apiLevel <= Older) return;
    Vector2 screen = Device::ScreenSize();
    Rect free{0, 0, screen.x, std::max(1.0f, screen.y - float(phone.notchHeight))};
    if (Device::SafeArea() != free) Device::SetSafeArea(free);
}

void LocalInstallReferrer::RequestInstallReferrer(std::function<void(std::string)> answer) {
    std::string referrer = PhoneSetup::Get().installReferrer;
    OnOtherThread(*this, 0.2f, [answer, referrer] { answer(referrer == "-" ? "" : referrer); });
}

// ---------------------------------------------------------------- push messages
static constexpr const char *TokenKey = "push_token", *TopicsKey = "push_topics";

void LocalPush::GetToken(std::function<void(std::string)> answer) {
    constexpr float Soon = 0.2f, Later = 30;
    const std::string& given = PhoneSetup::Get().pushToken;
    KeyValueStore& store = Storage::Player();
    if (!store.Has(TokenKey)) store.Set(TokenKey, NewId());
    bool isLate = given == "-";
    if (isLate) OnOtherThread(*this, Soon, [answer] { answer(""); });
    std::string token = given.empty() || isLate ? *store.Get(TokenKey) : given;
    OnOtherThread(*this, isLate ? Later : Soon, [answer, token] { answer(token); });
}

std::vector<std::string> LocalPush::Topics() {
    std::vector<std::string> topics;
    const Json list = Json::Parse(Storage::Player().Get(TopicsKey).value_or("[]")).value_or(Json::List());
    for (const Json& topic : list.Items()) topics.push_back(topic.AsText());
    return topics;
}
static void KeepTopics(const std::vector<std::string>& topics) {
    Json list = Json::List();
    for (const std::string& topic : topics) list.Add(topic);
    Storage::Player().Set(TopicsKey, list.ToText());
}
void LocalPush::Subscribe(const std::string& topic) {
    std::vector<std::string> topics = Topics();
    if (std::find(topics.begin(), topics.end(), topic) == topics.end()) topics.push_back(topic);
    KeepTopics(topics);
}
void LocalPush::Unsubscribe(const std::string& topic) {
    std::vector<std::string> topics = Topics();
    std::erase(topics, topic);
    KeepTopics(topics);
}
