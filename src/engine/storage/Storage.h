#pragma once
// The player's records, for all code. The program sets the store at its start; without one, the records are kept in memory.
#include <cstdint>
#include <memory>

class KeyValueStore;

namespace Storage {
KeyValueStore& Player();
void Use(std::shared_ptr<KeyValueStore> store);
void Step();  // gives this frame's changes to the writer, as one step

// All changes of a frame are on the disk together or not at all. To wait until a change is saved before the code continues:
//   DataStatic::SaveAllData();
//   std::uint64_t frame = Storage::ThisFrame();
//   co_await Until([frame] { return Storage::IsStored(frame); });  // waits as long as the disk refuses
std::uint64_t ThisFrame();
bool IsStored(std::uint64_t frame);
}  // namespace Storage
