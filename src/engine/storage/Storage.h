#pragma once
// The player's records, reached from everywhere. Whoever starts the game hands the store in; without one it is kept in
// memory.
#include <memory>

class KeyValueStore;

namespace Storage {
KeyValueStore& Player();
void Use(std::shared_ptr<KeyValueStore> store);
void Step();  // what changed in this frame goes to the writer
}  // namespace Storage
