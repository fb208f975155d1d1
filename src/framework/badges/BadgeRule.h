#pragma once
// Says when something waits for the player behind a badge. It stands beside its model, in the .cpp, and is asked once a second
// and after each save: nobody has to tell it of a change, and a badge goes dark when the coins are gone.
//
//     static const BadgeRule pierCanGrow("Pier/Grow", [] { return PierModel::Inst().CanGrow(); });
//
// In the template, <Badge path="Pier"/> on a button shows it, with all else below "Pier".
#include <functional>
#include <string>

class BadgeRule {
public:
    BadgeRule(std::string path, std::function<bool()> isWaiting);
    explicit BadgeRule(std::function<void()> look);  // for a rule that lights several paths by itself
    ~BadgeRule();
    BadgeRule(const BadgeRule&) = delete;
    BadgeRule& operator=(const BadgeRule&) = delete;

    static void AskAll();

private:
    std::function<void()> look_;
};
