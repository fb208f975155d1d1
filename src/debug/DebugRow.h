#pragma once
// A row of the debug panel. It stands beside what it tries out, and joins by one line:
//
//     static const DebugRow pearls(GameType::NetFish, "AddNetFishPearl", "Add", [] { NetFishModel::Inst().AddPearl(1000000); });
//
// A world's own rows are shown there, before those of all worlds. Titles are for testers; nobody translates them.
#include <string>
#include <vector>

#include "framework/AppStatic.h"

class DebugRow {
public:
    // The same for ever, or whatever is true now.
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
    DebugRow(int order, Words title, Words button = "", Act act = nullptr);  // in all worlds; without an act it only tells something
    ~DebugRow();
    DebugRow(const DebugRow&) = delete;
    DebugRow& operator=(const DebugRow&) = delete;
    static std::vector<const DebugRow*> Of(GameType world);  // in their order

    const Words title, button;
    const Act act;

private:
    const std::optional<GameType> world_;
    const int order_;
};
