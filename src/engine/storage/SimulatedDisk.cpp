#include "engine/storage/SimulatedDisk.h"

#include <sqlite3.h>

#include <atomic>
#include <mutex>
#include <random>
#include <thread>

namespace {
constexpr std::size_t Sector = 512;

struct Change {
    std::size_t at = 0;
    std::string bytes;
    bool isCut = false;  // the change cuts the file off at `at`
};

void Apply(std::string& content, const Change& change) {
    if (change.isCut) {
        content.resize(std::min(content.size(), change.at));
        return;
    }
    if (content.size() < change.at + change.bytes.size()) content.resize(change.at + change.bytes.size());
    content.replace(change.at, change.bytes.size(), change.bytes);
}

struct Content {
    std::string now, flushed;
    std::vector<Change> since;  // changes since the last flush
    bool isReadable = true, isWritable = true;
};
using Folder = std::map<std::string, std::shared_ptr<Content>>;
}  // namespace

struct SimulatedDisk::Inside {
    std::mutex lock;
    std::mt19937 random;
    std::string name;
    sqlite3_vfs layer{};
    Folder now, flushed;
    int steps = 0, flushes = 0, failingFlushes = 0, cutAt = -1, life = 0;
    bool isCut = false;
    std::int64_t room = std::numeric_limits<std::int64_t>::max();
    std::atomic<std::chrono::milliseconds> flushTime{};

    bool Flip() { return random() & 1; }

    // Performs a step and returns whether it succeeded. The step in which the power fails returns false, but may take effect completely, in
    // part or not at all.
    bool Step(const std::function<void()>& happens) {
        if (isCut) return false;
        bool isLast = steps++ == cutAt;
        if (!isLast || Flip()) happens();
        if (isLast) CutNow();
        return !isLast;
    }

    void CutNow() {
        isCut = true;
        // After the power cut, a file that was added or removed since the folder's last flush may exist or not.
        Folder left;
        for (const Folder* folder : {&now, &flushed})
            for (const auto& [file, content] : *folder) {
                const Folder& other = folder == &now ? flushed : now;
                auto same = other.find(file);
                if ((same != other.end() && same->second == content) || Flip()) left[file] = content;
            }
        for (auto& [file, content] : left) {
            for (Change& change : content->since) {
                if (Flip()) continue;
                if (!change.isCut && Flip()) change.bytes.resize(std::min(change.bytes.size(), random() % (change.bytes.size() / Sector + 1) * Sector));
                Apply(content->flushed, change);
            }
            content->since.clear();
            content->now = content->flushed;
        }
        now = flushed = std::move(left);
    }

    std::int64_t Used() const {
        std::int64_t sum = 0;
        for (const auto& [file, content] : now) sum += std::int64_t(content->now.size());
        return sum;
    }
};

namespace {
using Inside = SimulatedDisk::Inside;

struct OpenFile {
    sqlite3_file base;
    Inside* disk;
    std::shared_ptr<Content>* content;
    int life;
    bool addsName;  // new journal: its first flush also flushes the folder, as in SQLite

    bool IsDead() const { return disk->isCut || life != disk->life; }
};
OpenFile& Of(sqlite3_file* file) { return *reinterpret_cast<OpenFile*>(file); }
Inside& Of(sqlite3_vfs* layer) { return *static_cast<Inside*>(layer->pAppData); }

int Close(sqlite3_file* file) {
    delete Of(file).content;
    return SQLITE_OK;
}

int Read(sqlite3_file* given, void* into, int size, sqlite3_int64 at) {
    OpenFile& file = Of(given);
    std::lock_guard guard(file.disk->lock);
    if (file.IsDead()) return SQLITE_IOERR_READ;
    if (!(*file.content)->isReadable) return SQLITE_IOERR_READ;
    const std::string& content = (*file.content)->now;
    std::size_t there = std::size_t(at) < content.size() ? std::min(std::size_t(size), content.size() - std::size_t(at)) : 0;
    std::memcpy(into, content.data() + (there ? at : 0), there);
    std::memset(static_cast<char*>(into) + there, 0, std::size_t(size) - there);
    return there == std::size_t(size) ? SQLITE_OK : SQLITE_IOERR_SHORT_READ;
}

int Alter(OpenFile& file, Change change, int failure) {
    std::lock_guard guard(file.disk->lock);
    Content& content = **file.content;
    if (file.IsDead() || !content.isWritable) return failure;
    std::int64_t more = std::int64_t(change.at + change.bytes.size()) - std::int64_t(content.now.size());
    if (!change.isCut && more > 0 && file.disk->Used() + more > file.disk->room) return SQLITE_FULL;
    bool isDone = file.disk->Step([&] {
        Apply(content.now, change);
        content.since.push_back(std::move(change));
    });
    return isDone ? SQLITE_OK : failure;
}

int Write(sqlite3_file* file, const void* bytes, int size, sqlite3_int64 at) {
    return Alter(Of(file), {std::size_t(at), std::string(static_cast<const char*>(bytes), std::size_t(size))}, SQLITE_IOERR_WRITE);
}
int Truncate(sqlite3_file* file, sqlite3_int64 size) { return Alter(Of(file), {std::size_t(size), "", true}, SQLITE_IOERR_TRUNCATE); }

int Sync(sqlite3_file* given, int) {
    OpenFile& file = Of(given);
    std::this_thread::sleep_for(file.disk->flushTime.load());
    std::lock_guard guard(file.disk->lock);
    if (file.IsDead()) return SQLITE_IOERR_FSYNC;
    ++file.disk->flushes;
    if (file.disk->failingFlushes > 0) {
        --file.disk->failingFlushes;
        (*file.content)->since.clear();
        return SQLITE_IOERR_FSYNC;
    }
    bool isDone = file.disk->Step([&] {
        for (const Change& change : (*file.content)->since) Apply((*file.content)->flushed, change);
        (*file.content)->since.clear();
        if (file.addsName) file.disk->flushed = file.disk->now;
        file.addsName = false;
    });
    return isDone ? SQLITE_OK : SQLITE_IOERR_FSYNC;
}

int FileSize(sqlite3_file* given, sqlite3_int64* size) {
    OpenFile& file = Of(given);
    std::lock_guard guard(file.disk->lock);
    if (file.IsDead()) return SQLITE_IOERR_FSTAT;
    *size = sqlite3_int64((*file.content)->now.size());
    return SQLITE_OK;
}

int Lock(sqlite3_file*, int) { return SQLITE_OK; }
int IsLocked(sqlite3_file*, int* isLocked) {
    *isLocked = 0;
    return SQLITE_OK;
}
int Control(sqlite3_file*, int, void*) { return SQLITE_NOTFOUND; }
int SectorSize(sqlite3_file*) { return int(Sector); }
int Traits(sqlite3_file*) { return SQLITE_IOCAP_POWERSAFE_OVERWRITE; }

const sqlite3_io_methods Methods{.iVersion = 1, .xClose = Close, .xRead = Read, .xWrite = Write, .xTruncate = Truncate, .xSync = Sync,
                                 .xFileSize = FileSize, .xLock = Lock, .xUnlock = Lock, .xCheckReservedLock = IsLocked,
                                 .xFileControl = Control, .xSectorSize = SectorSize, .xDeviceCharacteristics = Traits};

int Open(sqlite3_vfs* layer, const char* name, sqlite3_file* given, int flags, int* outFlags) {
    Inside& disk = Of(layer);
    OpenFile& file = Of(given);
    file.base.pMethods = nullptr;
    std::lock_guard guard(disk.lock);
    if (disk.isCut) return SQLITE_CANTOPEN;
    auto content = std::make_shared<Content>();
    bool isNew = false;
    if (name) {
        auto there = disk.now.find(name);
        isNew = there == disk.now.end();
        if (isNew && !(flags & SQLITE_OPEN_CREATE)) return SQLITE_CANTOPEN;
        if (isNew) disk.now[name] = content;
        else content = there->second;
    }
    file = {{&Methods}, &disk, new std::shared_ptr<Content>(content), disk.life,
            isNew && (flags & (SQLITE_OPEN_WAL | SQLITE_OPEN_MAIN_JOURNAL | SQLITE_OPEN_SUPER_JOURNAL))};
    if (outFlags) *outFlags = flags;
    return SQLITE_OK;
}

int Delete(sqlite3_vfs* layer, const char* name, int isFlushed) {
    Inside& disk = Of(layer);
    std::lock_guard guard(disk.lock);
    if (disk.isCut) return SQLITE_IOERR_DELETE;
    if (!disk.now.contains(name)) return SQLITE_IOERR_DELETE_NOENT;
    bool isDone = disk.Step([&] {
        disk.now.erase(name);
        if (isFlushed) disk.flushed = disk.now;
    });
    return isDone ? SQLITE_OK : SQLITE_IOERR_DELETE;
}

int Access(sqlite3_vfs* layer, const char* name, int, int* isThere) {
    Inside& disk = Of(layer);
    std::lock_guard guard(disk.lock);
    auto found = disk.now.find(name);
    *isThere = found != disk.now.end() && !found->second->now.empty();
    return disk.isCut ? SQLITE_IOERR_ACCESS : SQLITE_OK;
}

int FullPath(sqlite3_vfs*, const char* name, int size, char* into) {
    sqlite3_snprintf(size, into, "%s", name);
    return SQLITE_OK;
}
int Randomness(sqlite3_vfs* layer, int size, char* into) {
    Inside& disk = Of(layer);
    std::lock_guard guard(disk.lock);
    for (int i = 0; i < size; ++i) into[i] = char(disk.random());
    return size;
}
int Sleep(sqlite3_vfs*, int microseconds) { return microseconds; }
int Now(sqlite3_vfs*, double* day) {
    *day = 2460000.5;
    return SQLITE_OK;
}
}  // namespace

SimulatedDisk::SimulatedDisk(std::uint32_t seed) : inside_(std::make_unique<Inside>()) {
    static std::atomic<int> count = 0;
    inside_->name = fmt::format("simulated-disk-{}", ++count);
    inside_->random.seed(seed);
    sqlite3_vfs& layer = inside_->layer;
    layer.iVersion = 1;
    layer.szOsFile = sizeof(OpenFile);
    layer.mxPathname = 512;
    layer.zName = inside_->name.c_str();
    layer.pAppData = inside_.get();
    layer.xOpen = ::Open;
    layer.xDelete = ::Delete;
    layer.xAccess = ::Access;
    layer.xFullPathname = ::FullPath;
    layer.xRandomness = ::Randomness;
    layer.xSleep = ::Sleep;
    layer.xCurrentTime = ::Now;
    sqlite3_vfs_register(&layer, 0);
}

SimulatedDisk::~SimulatedDisk() { sqlite3_vfs_unregister(&inside_->layer); }
const char* SimulatedDisk::Name() const { return inside_->name.c_str(); }

void SimulatedDisk::CutAfter(int steps) {
    std::lock_guard guard(inside_->lock);
    inside_->cutAt = inside_->steps + steps;
}

void SimulatedDisk::Cut() {
    std::lock_guard guard(inside_->lock);
    if (!inside_->isCut) inside_->CutNow();
}

bool SimulatedDisk::IsCut() const {
    std::lock_guard guard(inside_->lock);
    return inside_->isCut;
}

void SimulatedDisk::PowerOn() {
    std::lock_guard guard(inside_->lock);
    ++inside_->life;
    inside_->isCut = false;
    inside_->cutAt = -1;
}

int SimulatedDisk::Steps() const {
    std::lock_guard guard(inside_->lock);
    return inside_->steps;
}

int SimulatedDisk::Flushes() const {
    std::lock_guard guard(inside_->lock);
    return inside_->flushes;
}

void SimulatedDisk::Put(const std::string& file, std::string bytes) {
    std::lock_guard guard(inside_->lock);
    auto content = std::make_shared<Content>();
    content->now = content->flushed = std::move(bytes);
    inside_->now[file] = inside_->flushed[file] = content;
}

void SimulatedDisk::SetFlushTime(std::chrono::milliseconds time) { inside_->flushTime = time; }

void SimulatedDisk::FailFlushes(int count) {
    std::lock_guard guard(inside_->lock);
    inside_->failingFlushes = count;
}

void SimulatedDisk::SetReadable(const std::string& file, bool isReadable) {
    std::lock_guard guard(inside_->lock);
    inside_->now.at(file)->isReadable = isReadable;
}

void SimulatedDisk::SetWritable(const std::string& file, bool isWritable) {
    std::lock_guard guard(inside_->lock);
    inside_->now.at(file)->isWritable = isWritable;
}

void SimulatedDisk::SetCapacity(std::int64_t bytes) {
    std::lock_guard guard(inside_->lock);
    inside_->room = bytes;
}

std::int64_t SimulatedDisk::Used() const {
    std::lock_guard guard(inside_->lock);
    return inside_->Used();
}
