#include "GemBoard.h"

#include "Durations.h"

#include "minigames/mergegems/MergeGemSystem.h"

static constexpr double Box = 315;  // seconds: 300 until a box appears, 15 until it is tapped
static constexpr double Fill = 150;

static MergeGemSystem& Board() { return MergeGemSystem::Inst(); }

static bool MergeTwo() {
    const std::vector<GemType>& slots = Board().GetGemList();
    for (size_t from = 0; from < slots.size(); ++from)
        for (size_t to = from + 1; slots[from] != GemType::None && to < slots.size(); ++to)
            if (slots[from] == slots[to]) {
                Board().SetStartIndex(int(from));
                Board().SetExitIndex(int(to));
                return true;
            }
    return false;
}

GemBoard::GemBoard() : nextBox_(Box), nextClaim_(Fill) { Board().Initial(); }

void GemBoard::FindBoxes(int count) {
    for (bool isIn = false; count > 0; --count) {
        Board().AddGem(isIn, GemType::Box, 0);
        for (size_t slot = 0; slot < Board().GetGemList().size(); ++slot)
            if (Board().GetGemTypeByIndex(int(slot)) == GemType::Box) Board().OpenBox(int(slot));
        while (MergeTwo()) {}
    }
}

double GemBoard::Play(double seconds) {
    for (nextBox_ -= seconds; nextBox_ <= 0; nextBox_ += Box) FindBoxes(1);
    nextClaim_ -= seconds;
    if (nextClaim_ > 0) return 0;
    nextClaim_ = Fill;
    income_ = Board().GetPricePerMin().ToDouble();
    return income_ * Fill / Minute;
}
