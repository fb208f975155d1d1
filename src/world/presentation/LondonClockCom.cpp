// A clock on a tower that shows the player's local time.
#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/time/DateTime.h"

class LondonClockCom : public Component {
    REFLECTED
public:
    enum class RotationForward { X, Y, Z };  // axis about which the hands turn
    void Update() override;

private:
    RotationForward forward_ = RotationForward::Z;
    Ref<GameObject> hour_, minute_;  // hands whose models point up at twelve
    int64_t shown_ = -1;
};
FIELDS_OF(LondonClockCom, Component, forward_, hour_, minute_)

// Move the hands only when a new second begins.
void LondonClockCom::Update() {
    DateTime now = TimeUtils::GetDateTime();
    int64_t second = now.ticks / DateTime::TicksPerSecond % 86400;
    if (std::exchange(shown_, second) == second || !hour_ || !minute_) return;
    auto turn = [this](float angle) {
        Vector3 angles(0);
        angles[int(forward_)] = angle;
        return angles;
    };
    hour_->SetLocalAngles(turn(float(second % 43200) / 120));
    minute_->SetLocalAngles(turn(float(second % 3600) / 10));
}
