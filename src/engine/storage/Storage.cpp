#include "engine/storage/Storage.h"

#include "engine/Context.h"
#include "engine/storage/KeyValueStore.h"

namespace {
struct PlayersStore {
    std::shared_ptr<KeyValueStore> store;
};
}  // namespace

KeyValueStore& Storage::Player() {
    auto& store = Context::Of<PlayersStore>().store;
    if (!store) store = KeyValueStore::InMemory();
    return *store;
}

void Storage::Use(std::shared_ptr<KeyValueStore> store) { Context::Of<PlayersStore>().store = std::move(store); }

void Storage::Step() {
    if (auto& store = Context::Of<PlayersStore>().store) store->Commit();
}

std::uint64_t Storage::ThisFrame() { return Player().Stamp(); }
bool Storage::IsStored(std::uint64_t frame) { return Player().Saved() >= frame; }
