#include "debug/DebugRow.h"

static std::vector<const DebugRow*>& Known() {
    static std::vector<const DebugRow*> rows;
    return rows;
}

DebugRow::DebugRow(GameType world, Words title, Words button, Act act) : title(title), button(button), act(act), world_(world), order_(0) { Known().push_back(this); }
DebugRow::DebugRow(int order, Words title, Words button, Act act) : title(title), button(button), act(act), order_(order) { Known().push_back(this); }
DebugRow::~DebugRow() { std::erase(Known(), this); }

std::vector<const DebugRow*> DebugRow::Of(GameType world) {
    auto rows = Known();
    std::erase_if(rows, [=](const DebugRow* row) { return row->world_.value_or(world) != world; });
    std::stable_sort(rows.begin(), rows.end(), [](const DebugRow* a, const DebugRow* b) { return a->order_ < b->order_; });
    return rows;
}
