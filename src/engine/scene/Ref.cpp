#include "engine/scene/Ref.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

// These variables have no constructors, because references may be used before main() starts and after it has ended.
uint32_t* Tracked::slots = nullptr;
uint32_t Tracked::slotCount = 0;
const Tracked** Tracked::objects = nullptr;
bool Tracked::lastSteps = false;

namespace {
uint32_t* freeSlots = nullptr;
uint32_t freeCount = 0;

struct Eternal : Tracked {};
}  // namespace

Tracked& NoOwner = *new Eternal;

Tracked::Id Tracked::Identity() const {
    if (slot_ == 0) {
        if (freeCount == 0) {
            uint32_t count = slotCount ? slotCount * 2 : 4096;
            slots = static_cast<uint32_t*>(std::realloc(slots, count * sizeof(uint32_t)));
            freeSlots = static_cast<uint32_t*>(std::realloc(freeSlots, count * sizeof(uint32_t)));
            objects = static_cast<const Tracked**>(std::realloc(objects, count * sizeof(const Tracked*)));
            for (uint32_t i = count; i-- > slotCount;) {
                slots[i] = 0;
                if (i != 0) freeSlots[freeCount++] = i;
            }
            slotCount = count;
        }
        slot_ = freeSlots[--freeCount];
        objects[slot_] = this;
        slots[slot_] = (slots[slot_] & ~3u) + (gone_ ? 6 : 5);
    }
    uint32_t stamp = slots[slot_];
    return {slot_, gone_ ? stamp - 1 : stamp};
}

std::string Tracked::ClassName(Id id) {
    if (IsOver(id) || id == NoOwner.Identity()) return "";
    const char* symbol = typeid(*objects[id.slot]).name();
    char* readable = abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr);
    std::string name = readable ? readable : symbol;
    std::free(readable);
    const size_t colons = name.rfind("::", name.find('<'));  // not those in a template's arguments
    return colons == std::string::npos ? name : name.substr(colons + 2);
}

void Tracked::Leave() {
    if (gone_) return;
    gone_ = true;
    if (slot_) slots[slot_] += 1;
}

void Tracked::EndLife() {
    gone_ = true;
    if (!slot_) return;
    slots[slot_] |= 3;
    freeSlots[freeCount++] = slot_;
    slot_ = 0;
}
