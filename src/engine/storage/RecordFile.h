#pragma once
// One database file of text records. Each record carries the number of the change that wrote it and a sum over its
// text: a damaged text is noticed, and of two files the newer whole record can be told.
#include <cstdint>
#include <map>
#include <memory>
#include <string>

struct sqlite3;
struct sqlite3_stmt;
enum class StoreTrouble;

struct Record {
    std::shared_ptr<const std::string> text;  // none: it was removed
    std::uint64_t change = 0;
};
using Records = std::map<std::string, Record, std::less<>>;

class RecordFile {
public:
    // isFlushed: what Write has stored survives a power cut. Otherwise the newest changes may be missing after one.
    RecordFile(std::string path, bool isFlushed, const char* disk);
    ~RecordFile();
    RecordFile(const RecordFile&) = delete;
    RecordFile& operator=(const RecordFile&) = delete;

    // The records that are whole, also of a file that can only be read. One that is damaged, be it in one place, is set
    // aside, and Write begins a new one. Throws StoreInUse.
    Records Read();
    bool WasDamaged() const { return wasDamaged_; }  // at the last Read
    // Lets Write replace a file that can't be read, because the game was read from its copy.
    void AllowReplacing() { wasRead_ = true; }
    // Stores all records whose change differs from what the file holds, in one step.
    StoreTrouble Write(const Records& all);
    // Moves what Write has added to the log of changes to its place, once it is much.
    void Tidy();
    // Gives back the room of the log of changes. The next Write opens the file again.
    void Close();
    // On a disk whose every step takes long, the destructor leaves the log of changes to the next start.
    bool IsSlow() const { return isSlow_; }
    void SetSlow(bool isSlow) { isSlow_ = isSlow; }

private:
    enum class Outcome { Good, DiskFull, Refused, Damaged };
    Outcome Open();
    Outcome Load(Records& into);
    Outcome LoadCopy(Records& into) const;
    bool IsKnown(const Records& there, const Records& all) const;
    Outcome Store(const Records& all);
    Outcome Failed(const char* doing);
    bool Run(const char* sql);
    bool SetAside();
    std::string BegunPath() const { return path_ + ".begun"; }  // an empty file beside it, from the first stored game on

    std::string path_;
    bool isFlushed_;
    const char* disk_;
    sqlite3* database_ = nullptr;
    sqlite3_stmt* put_ = nullptr;
    std::map<std::string, std::uint64_t, std::less<>> holds_;
    std::size_t untidy_ = 0;
    bool wasRead_ = false, wasDamaged_ = false, isSlow_ = false, isBegun_ = false, isLogEmptied_ = false, isTidied_ = false;
};
