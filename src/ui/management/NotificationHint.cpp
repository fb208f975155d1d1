#include "ui/management/NotificationHint.h"

#include "engine/Context.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "ui/management/ManagerRoastPanel.h"

namespace {
struct Waiting {
    bool isWaiting = false;
};
}  // namespace

void NotificationHint::Await(Guide guide) {
    if (DataStatic::playerRecord()->GetCanNotification(int(guide))) Context::Of<Waiting>().isWaiting = true;
}

bool NotificationHint::Show() {
    if (!std::exchange(Context::Of<Waiting>().isWaiting, false)) return false;
    ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::Notification);
    return true;
}
