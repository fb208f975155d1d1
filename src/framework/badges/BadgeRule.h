#pragma once
// Decides when a badge is on. Put the rule beside its model, in the .cpp. It is evaluated once a second and after each PlayerModel::Save(),
// so no code has to report changes, and a badge also goes off when, for example, the coins are spent.
//
//     static const BadgeRule pierCanGrow("Pier/Grow", [] { return PierModel::Inst().CanGrow(); });
//
// In the template, <Badge path="Pier"/> on a button shows this badge and all others whose paths begin with "Pier/".
#include <functional>
#include <string>

class BadgeRule {
public:
    BadgeRule(std::string path, std::function<bool()> isWaiting);
    explicit BadgeRule(std::function<void()> check);  // for a rule that sets several badges itself
    ~BadgeRule();
    BadgeRule(const BadgeRule&) = delete;
    BadgeRule& operator=(const BadgeRule&) = delete;

    static void CheckAll();

private:
    std::function<void()> check_;
};
