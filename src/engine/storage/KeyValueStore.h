#pragma once
// What the player has reached, as text records by name. A change is seen by the next read; it reaches the disk
// outside the frame, on a thread of the store. A power cut leaves the old record or the new one, and a damaged file
// is set aside for its copy.
//
//   store->Set("PlayerInfo", json);             // costs microseconds
//   store->Commit();                            // the frame loop, once a frame
//   std::uint64_t paid = store->Stamp(); ...    // later: is what was set in that frame on the disk?
//   if (store->Saved() >= paid) ...
//   if (!store->Flush()) ...                    // before leaving: is everything on the disk?
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

// Another running game has the folder open.
struct StoreInUse : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Why the newest changes are not on the disk.
enum class StoreTrouble { None, DiskFull, Refused };

class KeyValueStore {
public:
    // The records in this folder, which is made when it is missing. Damage never throws: what is whole goes on.
    // `disk` names another file layer (see SimulatedDisk).
    static std::unique_ptr<KeyValueStore> Open(const std::string& folder, const char* disk = nullptr);
    // Without a file and without a thread: for tests and tools. Commit counts as written.
    static std::unique_ptr<KeyValueStore> InMemory();
    ~KeyValueStore();  // writes what is left

    bool Has(std::string_view name) const;
    std::optional<std::string> Get(std::string_view name) const;
    int GetInt(std::string_view name, int fallback = 0) const;        // otherwise: no record, or no such number
    float GetFloat(std::string_view name, float fallback = 0) const;

    void Set(std::string_view name, std::string text);
    void SetInt(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    void Remove(std::string_view name);
    void RemoveAll();

    // For a reader that can't make sense of a record: sets the text aside, puts the last text that was read and went
    // on to be used in its place, and returns it. Nothing: there is none, and the record is gone.
    std::optional<std::string> Reject(std::string_view name);

    // Hands everything changed since the last call to the writer, as one step: after a power cut all of it is there or
    // none. Returns at once, with the number that Saved() reaches when it is on the disk.
    std::uint64_t Commit();
    // The number that Saved() reaches when all that is set by now is on the disk; the rest of the frame goes with it.
    std::uint64_t Stamp() const;
    std::uint64_t Saved() const;
    StoreTrouble Trouble() const;
    // Whether files were damaged when the store was opened. They lie beside the new ones.
    bool FoundDamage() const;
    // Commits and waits. False when the disk refuses (full, read-only); the changes stay and are tried again.
    bool Flush();

    // While it is held, changes are seen and wait, whoever commits or flushes them: for a start that may leave all as it was.
    void SetHeld(bool isHeld);
    // As a power cut, right after the last Commit was written: nothing reaches the disk any more, whatever the game
    // still does while it ends.
    void Kill();
    // Goes on from what is on the disk, as if it had been opened again.
    void Restart();

    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

private:
    struct Inside;
    explicit KeyValueStore(std::unique_ptr<Inside> inside);
    std::unique_ptr<Inside> inside_;
};
