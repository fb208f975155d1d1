#pragma once
// One database file of text records. Each record carries the number of the change that wrote it and a sum over its
// text: a damaged text is noticed, and of two files the newer whole record can be told.
#include <cstdint>
#include <map>
#include <memory>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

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

    // The records that are whole. A file that is damaged, be it in one place, is set aside, and Write begins a new one.
    // Throws StoreInUse.
    Records Read();
    // Stores all records whose change differs from what the file holds, in one step. False: the disk refuses.
    bool Write(const Records& all);
    // Moves what Write has added to the file's end to its place, once it is much.
    void Tidy();

private:
    enum class Outcome { Good, Refused, Damaged };
    Outcome Open();
    Outcome Load(Records& into);
    Outcome Store(const Records& all);
    Outcome Failed(const char* doing);
    bool Run(const char* sql);
    void Close();
    bool SetAside();

    std::string path_;
    bool isFlushed_;
    const char* disk_;
    sqlite3* database_ = nullptr;
    sqlite3_stmt* put_ = nullptr;
    std::map<std::string, std::uint64_t, std::less<>> holds_;
    std::size_t untidy_ = 0;
};
