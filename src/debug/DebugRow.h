#pragma once
// A row of the debug panel. Define it beside the feature that it helps to test:
//
//     static const DebugRow gems(GameType::Town, "AddGems", "Add", [] { Player().SetGem(Player().GetGem() + 100, true); });
//
// Rows of the current world are shown first, then those of all worlds. Titles are for testers and aren't translated.
#include <string>
#include <vector>

#include "framework/AppStatic.h"

class DebugRow {
public:
    // A constant text, or a function that returns the current one.
    struct Words {
        Words(const char* always) : always(always) {}
        template <class F>
            requires std::is_convertible_v<F, std::string (*)()>
        Words(F now) : now(now) {}
        std::string Text() const { return now ? now() : always; }
        const char* always = "";
        std::string (*now)() = nullptr;
    };
    using Act = void (*)();
    DebugRow(GameType world, Words title, Words button, Act act);
    DebugRow(int order, Words title, Words button = "", Act act = nullptr);  // in all worlds; without `act` the row only shows its title
    ~DebugRow();
    DebugRow(const DebugRow&) = delete;
    DebugRow& operator=(const DebugRow&) = delete;
    static std::vector<const DebugRow*> Of(GameType world);  // in the order in which the panel shows them

    const Words title, button;
    const Act act;

private:
    const std::optional<GameType> world_;
    const int order_;
};
