#include "framework/badges/BadgeRule.h"

#include "framework/badges/RedPointHandler.h"

static std::vector<const BadgeRule*>& Rules() {
    static std::vector<const BadgeRule*> rules;
    return rules;
}

BadgeRule::BadgeRule(std::function<void()> check) : check_(std::move(check)) { Rules().push_back(this); }
BadgeRule::BadgeRule(std::string path, std::function<bool()> isWaiting)
    : BadgeRule([path = std::move(path), isWaiting = std::move(isWaiting)] {
          CFramework::RedPointHandler::TriggerRed(path, isWaiting() ? eRedPointType::Red : eRedPointType::None);
      }) {}
BadgeRule::~BadgeRule() { std::erase(Rules(), this); }

void BadgeRule::CheckAll() {
    for (const BadgeRule* rule : Rules()) try {
            rule->check_();
        } catch (...) {
            LogFailure("a badge rule");
        }
}
