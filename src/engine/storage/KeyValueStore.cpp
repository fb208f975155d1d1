#include "engine/storage/KeyValueStore.h"

#include <charconv>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/numbers/NumberText.h"
#include "engine/storage/RecordFile.h"

namespace {
constexpr std::size_t LongestText = 64 << 20;
// Names for copies of a record: its last good text, and a text that was rejected (see Reject()).
std::string GoodName(std::string_view name) { return fmt::format("{}/good", name); }
std::string BadName(std::string_view name) { return fmt::format("{}/bad", name); }

template <class T>
std::string Digits(T value) {
    char text[64];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

// Returns whether any record was newer.
bool TakeNewer(Records& into, const Records& from) {
    bool hasNewer = false;
    for (const auto& [name, record] : from) {
        Record& there = into[name];
        if (there.change >= record.change) continue;
        there = record;
        hasNewer = true;
    }
    return hasNewer;
}
}  // namespace

// Where the records are stored: in files, or only in memory.
class RecordPlace {
public:
    virtual ~RecordPlace() = default;
    virtual Records Read() = 0;
    virtual bool WasDamaged() const { return false; }
    virtual StoreTrouble Write(const Records& all) = 0;
    virtual void WriteCopy(const Records&) {}  // work that can wait until the result of Write() was reported
    virtual bool NeedsThread() const { return false; }
};

namespace {
class InMemoryPlace : public RecordPlace {
public:
    Records Read() override { return records_; }
    StoreTrouble Write(const Records& all) override {
        records_ = all;
        return StoreTrouble::None;
    }

private:
    Records records_;
};

// Two files, each with a complete saved game; the newer one is loaded. A change counts as saved when it is flushed to the main file. The copy
// isn't flushed each time, so after a power cut it is intact but may be older. While a file can only be read, its log of changes would grow
// without limit, so it becomes the copy and gets no changes.
class TwinFiles : public RecordPlace {
public:
    TwinFiles(const std::string& folder, const char* disk)
        : first_(folder + "/records.db", true, disk), second_(folder + "/records-copy.db", false, disk) {}

    Records Read() override {
        Records records = main_->Read(), copy = copy_->Read();
        if (!copy.empty()) main_->AllowReplacing();
        if (!records.empty()) copy_->AllowReplacing();
        if (TakeNewer(records, copy)) std::swap(main_, copy_);  // the older file may still be one that can only be read
        return records;
    }
    bool WasDamaged() const override { return first_.WasDamaged() || second_.WasDamaged(); }
    StoreTrouble Write(const Records& all) override {
        main_->SetFlushed(true);
        StoreTrouble trouble = main_->Write(all);
        if (trouble == StoreTrouble::DiskFull) {
            copy_->Close();  // its log of changes may be what fills the disk
            trouble = main_->Write(all);
        }
        copy_->SetFlushed(main_->IsOnlyReadable());
        if (!main_->IsOnlyReadable() || copy_->Write(all) != StoreTrouble::None) return trouble;
        if (!copy_->IsOnlyReadable()) std::swap(main_, copy_);
        return StoreTrouble::None;
    }
    void WriteCopy(const Records& all) override {
        copy_->SetSlow(main_->IsSlow());
        copy_->Write(all);
        main_->Checkpoint();
        copy_->Checkpoint();
    }
    bool NeedsThread() const override { return true; }

private:
    RecordFile first_, second_;
    RecordFile *main_ = &first_, *copy_ = &second_;
};
}  // namespace

struct KeyValueStore::Inside {
    struct Live {
        std::shared_ptr<const std::string> text;
        bool isFromDisk = false;  // not changed since the store was opened
        bool wasRead = false;
    };

    explicit Inside(std::unique_ptr<RecordPlace> where) : place(std::move(where)) { Begin(); }
    ~Inside() { End(); }

    void Begin() {
        written = place->Read();
        wasDamaged = place->WasDamaged();
        trouble = StoreTrouble::None;
        records.clear();
        changed.clear();
        handed.clear();
        for (const auto& [name, record] : written) {
            change = std::max(change, record.change);
            if (record.text) records[name] = {record.text, true};
        }
        saved = tried = change;
        isEnding = isKilled = isHeld = false;
        isAsked = true;  // the writer starts by storing the records that one file lacks
        if (place->NeedsThread()) writer = std::thread([this] { RunWriter(); });
    }

    // Lets the writer finish what it was given, then ends its thread.
    void End() {
        if (!writer.joinable()) return;
        {
            std::lock_guard guard(lock);
            isEnding = true;
        }
        wake.notify_all();
        writer.join();
    }

    void Put(std::string_view name, std::shared_ptr<const std::string> text) {
        if (text) records.insert_or_assign(std::string(name), Live{text});
        else records.erase(records.find(name));
        changed.insert_or_assign(std::string(name), Record{std::move(text), change + 1});
    }

    std::uint64_t HandOver() {
        if (changed.empty() || isKilled || isHeld) return change;
        ++change;
        for (auto& [name, record] : changed) handed.insert_or_assign(name, std::move(record));
        changed.clear();
        if (place->NeedsThread()) {
            wake.notify_all();
        } else {
            WriteHandedOver();
            saved = tried = change;
        }
        return change;
    }

    void WriteHandedOver() {
        for (auto& [name, record] : handed) written.insert_or_assign(name, std::move(record));
        handed.clear();
        place->Write(written);
    }

    void RunWriter() {
        std::unique_lock hold(lock);
        while (true) {
            wake.wait(hold, [&] { return isEnding || isAsked || !handed.empty(); });
            if (handed.empty() && !isAsked) return;
            isAsked = false;
            Records changes = std::move(handed);
            handed.clear();
            std::uint64_t upTo = change;
            hold.unlock();
            for (auto& [name, record] : changes) written.insert_or_assign(name, std::move(record));
            StoreTrouble now = Guarded([&] { return place->Write(written); });
            hold.lock();
            tried = upTo;
            trouble = now;
            if (now == StoreTrouble::None) saved = upTo;
            done.notify_all();
            if (now != StoreTrouble::None) continue;
            hold.unlock();
            Guarded([&] { return place->WriteCopy(written), StoreTrouble::None; });
            hold.lock();
        }
    }

    StoreTrouble Guarded(const std::function<StoreTrouble()>& write) {
        try {
            return write();
        } catch (const std::exception& e) {
            Log::Error("storing failed: {}", e.what());
            return StoreTrouble::Refused;
        }
    }

    std::unique_ptr<RecordPlace> place;
    Records written;  // records for the disk; only the writer uses them while it runs

    mutable std::mutex lock;  // protects the members below that several threads change
    std::map<std::string, Live, std::less<>> records;
    Records changed;  // not yet given to the writer
    Records handed;   // given to the writer, but not yet taken by it
    std::uint64_t change = 0, saved = 0, tried = 0;
    StoreTrouble trouble = StoreTrouble::None;
    bool isAsked = false, isEnding = false, isKilled = false, isHeld = false, wasDamaged = false;
    std::condition_variable wake, done;
    std::thread writer;
};

KeyValueStore::KeyValueStore(std::unique_ptr<Inside> inside) : inside_(std::move(inside)) {}
KeyValueStore::~KeyValueStore() { Flush(); }

std::unique_ptr<KeyValueStore> KeyValueStore::Open(const std::string& folder, const char* disk) {
    return std::unique_ptr<KeyValueStore>(new KeyValueStore(std::make_unique<Inside>(std::make_unique<TwinFiles>(folder, disk))));
}

std::unique_ptr<KeyValueStore> KeyValueStore::InMemory() {
    return std::unique_ptr<KeyValueStore>(new KeyValueStore(std::make_unique<Inside>(std::make_unique<InMemoryPlace>())));
}

bool KeyValueStore::Has(std::string_view name) const {
    std::lock_guard guard(inside_->lock);
    return inside_->records.contains(name);
}

std::optional<std::string> KeyValueStore::Get(std::string_view name) const {
    std::shared_ptr<const std::string> text;
    {
        std::lock_guard guard(inside_->lock);
        auto found = inside_->records.find(name);
        if (found == inside_->records.end()) return std::nullopt;
        found->second.wasRead = true;
        text = found->second.text;
    }
    return *text;
}

int KeyValueStore::GetInt(std::string_view name, int fallback) const { return NumberText::ParseInt(Get(name).value_or("")).value_or(fallback); }
float KeyValueStore::GetFloat(std::string_view name, float fallback) const { return NumberText::ParseFloat(Get(name).value_or("")).value_or(fallback); }

void KeyValueStore::Set(std::string_view name, std::string text) {
    if (text.size() > LongestText) throw std::length_error(fmt::format("the record {} is too long: {} bytes", name, text.size()));
    auto kept = std::make_shared<const std::string>(std::move(text));
    std::lock_guard guard(inside_->lock);
    auto before = inside_->records.find(name);
    if (before != inside_->records.end() && before->second.isFromDisk && before->second.wasRead)
        inside_->Put(GoodName(name), before->second.text);
    inside_->Put(name, std::move(kept));
}

void KeyValueStore::SetInt(std::string_view name, int value) { Set(name, Digits(value)); }
void KeyValueStore::SetFloat(std::string_view name, float value) { Set(name, Digits(value)); }

void KeyValueStore::Remove(std::string_view name) {
    std::lock_guard guard(inside_->lock);
    for (const std::string& each : {std::string(name), GoodName(name), BadName(name)})
        if (inside_->records.contains(each)) inside_->Put(each, nullptr);
}

void KeyValueStore::RemoveAll() {
    std::lock_guard guard(inside_->lock);
    while (!inside_->records.empty()) inside_->Put(std::string(inside_->records.begin()->first), nullptr);
}

std::optional<std::string> KeyValueStore::Reject(std::string_view name) {
    std::lock_guard guard(inside_->lock);
    auto& records = inside_->records;
    auto bad = records.find(name);
    if (bad == records.end()) return std::nullopt;
    auto badText = bad->second.text;
    auto good = records.find(GoodName(name));
    auto goodText = good == records.end() ? nullptr : good->second.text;
    if (goodText && *goodText == *badText) goodText = nullptr;  // the good text was rejected, too; the record GoodName(name) keeps it
    else inside_->Put(BadName(name), badText);
    inside_->Put(name, goodText);
    Log::Error("the record {} can't be read and was set aside; {}", name, goodText ? "the last good one takes its place" : "there is no good one");
    if (!goodText) return std::nullopt;
    return *goodText;
}

std::uint64_t KeyValueStore::Commit() {
    std::lock_guard guard(inside_->lock);
    return inside_->HandOver();
}

std::uint64_t KeyValueStore::Stamp() const {
    std::lock_guard guard(inside_->lock);
    return inside_->changed.empty() ? inside_->change : inside_->change + 1;
}

StoreTrouble KeyValueStore::Trouble() const {
    std::lock_guard guard(inside_->lock);
    return inside_->trouble;
}

bool KeyValueStore::FoundDamage() const { return inside_->wasDamaged; }

std::uint64_t KeyValueStore::Saved() const {
    std::lock_guard guard(inside_->lock);
    return inside_->saved;
}

bool KeyValueStore::Flush() {
    std::unique_lock hold(inside_->lock);
    if (inside_->isKilled || inside_->isHeld) return false;
    std::uint64_t upTo = inside_->HandOver();
    if (inside_->saved >= upTo) return true;
    if (inside_->tried >= upTo) {
        inside_->isAsked = true;
        inside_->tried = upTo - 1;
        inside_->wake.notify_all();
    }
    inside_->done.wait(hold, [&] { return inside_->tried >= upTo; });
    return inside_->saved >= upTo;
}

void KeyValueStore::SetHeld(bool isHeld) {
    std::lock_guard guard(inside_->lock);
    inside_->isHeld = isHeld;
}

void KeyValueStore::Kill() {
    {
        std::lock_guard guard(inside_->lock);
        inside_->isKilled = true;
    }
    inside_->End();
}

void KeyValueStore::Restart() {
    Kill();
    inside_->Begin();
}
