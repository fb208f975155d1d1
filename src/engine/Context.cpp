#include "engine/Context.h"

#include <atomic>

namespace {
int count = 0;
std::atomic<int> made = 0, currentNumber = 0;
}

Context* Context::current = nullptr;

Context::Context() : number_(++made), before_(current) {
    current = this;
    currentNumber = number_;
}
int Context::Number() { return currentNumber; }

Context::~Context() {
    // Destroy the newest object first, because its destructor may still use older ones.
    while (!order_.empty()) {
        Kept kept = order_.back();
        order_.pop_back();
        void* thing = things_[kept.index];
        kept.end(thing);
        things_[kept.index] = nullptr;
    }
    current = before_;
    currentNumber = before_ ? before_->number_ : 0;
}

int Context::NextIndex() { return count++; }

void Context::Keep(int index, void* thing, void (*end)(void*)) {
    if (index >= int(things_.size())) things_.resize(index + 16);
    things_[index] = thing;
    order_.push_back({index, end});
}
