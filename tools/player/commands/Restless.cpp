// Fingers that press whatever is there, and a game that ends at any moment: nothing may break or get lost.
#include "../RobotCommand.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

namespace {
class Restless {
public:
    Restless(Robot& robot, uint32_t seed) : robot_(robot), chance_(seed) {}
    // Tells what brought or cost gems or stars, with what he did before.
    void Act() {
        auto [gems, stars] = Purse();
        past_.push_back(Any());
        if (past_.size() > 6) past_.erase(past_.begin());
        static constexpr double pauses[] = {0, 0.03, 0.15, 0.4, 1, 1.2, 3};
        robot_.Run(pauses[Below(7)]);
        Storage::Player().Flush();
        auto [gemsNow, starsNow] = Purse();
        std::string past = fmt::format("{}", fmt::join(past_, " > "));
        if (gemsNow != gems || starsNow != stars) robot_.Print(fmt::format("gems {:+}, stars {:+}: {}", gemsNow - gems, starsNow - stars, past));
        if (past_.back() == "power cut" && (gemsNow < gems || starsNow < stars)) throw RobotError("a power cut took gems or stars: " + past);
        for (const std::string& line : Log::Find("error: ")) throw RobotError(fmt::format("{}, after {}", line, past));
    }

private:
    static std::pair<int, int> Purse() { return {DataStatic::player()->GetGem(), DataStatic::player()->GetStar()}; }
    int Below(int n) { return int(chance_() % uint32_t(n)); }
    Vector2 Anywhere() { return Vector2(Device::ScreenSize()) * Vector2(float(Below(1000)) / 1000, float(Below(1000)) / 1000); }

    std::string Any() {
        int what = Below(100);
        if (what < 62) return Touch(1);
        if (what < 78) return "twice " + Touch(2);
        if (what < 82) return "held " + Touch(1, 1.5f);
        if (what < 86) {
            robot_.Drag(Anywhere() / Robot::PixelsPerUnit(), Anywhere() / Robot::PixelsPerUnit(), 0.3f);
            return "drag";
        }
        if (what < 92) {
            Input::PushKey(Key::Back);
            return "back";
        }
        if (what < 94) {
            Engine::Pause();
            Clock::PushCalendar(Below(3) ? 300 : 9000);
            Engine::Resume(0);
            return "away";
        }
        if (what < 95) {
            static const Vector2 screens[] = {{1080, 2400}, {1536, 2048}, {720, 1280}};
            Device::SetScreenSize(screens[Below(3)]);
            return "another window";
        }
        if (what < 96) {
            Device::SetNetworkReachable(!Device::NetworkReachable());
            return "network on or off";
        }
        if (what < 99) return Below(4) ? EndGame(false) : EndGame(true);
        robot_.Run(15);
        return "patience";
    }

    std::string EndGame(bool asPlayer) {
        robot_.End(asPlayer);
        robot_.Begin();
        while (!DataStatic::player() || !robot_.Find("MainPanel")) robot_.Run(0.05);
        Device::SetNetworkReachable(true);
        return asPlayer ? "restart" : "power cut";
    }

    // Buttons are more interesting than what lies between them.
    std::string Touch(int times, float held = 0.02f) {
        Vector2 at;
        std::string name;
        for (int tries = 0; tries < 40; ++tries) {
            at = Anywhere();
            auto hits = Pointers::HitsAt(Canvas::PixelsToWorld(at));
            const WorldCamera* camera = WorldCamera::Active();
            if (!hits.empty()) {
                name = hits.front()->Path();
                if (hits.front()->GetInParent<Button>()) break;
            } else if (Physics::Hit hit = camera ? Physics::RayCast(camera->ScreenToRay(at), 1e5f, Layers::Mask("Event")) : Physics::Hit()) {
                name = "@" + hit.collider->Object()->Path();
                if (tries > 10) break;
            }
        }
        for (int i = 0; i < times; ++i) {
            robot_.Finger(0, int(PointerInput::Kind::Down), at);
            robot_.Run(held);
            robot_.Finger(0, int(PointerInput::Kind::Up), at);
            robot_.Run(0.02);
        }
        return name;
    }

    Robot& robot_;
    std::mt19937 chance_;
    std::vector<std::string> past_;
};
}  // namespace

static const RobotCommand restless("restless", [](Robot& robot, Words& words) {
    int taps = int(words.Number("how many taps"));
    Restless fingers(robot, uint32_t(words.Number("a seed")));
    while (taps-- > 0) fingers.Act();
    Device::SetNetworkReachable(true);
    robot.Run(20);
});
