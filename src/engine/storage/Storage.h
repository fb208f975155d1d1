#pragma once
// The player's records, reached from everywhere. Whoever starts the game hands the store in; without one it is kept in
// memory.
#include <cstdint>
#include <memory>

class KeyValueStore;

namespace Storage {
KeyValueStore& Player();
void Use(std::shared_ptr<KeyValueStore> store);
void Step();  // what changed in this frame goes to the writer, as one step

// All that a frame changes is on the disk together or not at all. For what must be there before something else goes on:
//   DataStatic::SaveAllData();
//   std::uint64_t frame = Storage::ThisFrame();
//   co_await Until([frame] { return Storage::IsStored(frame); });  // waits as long as the disk refuses
std::uint64_t ThisFrame();
bool IsStored(std::uint64_t frame);
}  // namespace Storage
