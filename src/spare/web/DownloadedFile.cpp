#include "spare/web/DownloadedFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/numbers/NumberText.h"
#include "engine/storage/Files.h"

namespace {
constexpr std::int64_t RememberEvery = 4 << 20;

// Ignores weak tags, because these only promise that two versions look alike.
std::string VersionOf(const HttpAnswer& head) {
    std::string_view tag = head.Header("ETag");
    return std::string(!tag.empty() && !tag.starts_with("W/") ? tag : head.Header("Last-Modified"));
}

std::int64_t Number(std::string_view text) { return NumberText::ParseLong(text).value_or(-1); }

std::string_view TakeUntil(std::string_view& rest, char stop) {
    std::string_view part = rest.substr(0, rest.find(stop));
    rest.remove_prefix(std::min(rest.size(), part.size() + 1));
    return part;
}
}  // namespace

DownloadedFile::DownloadedFile(std::string path, std::string url, std::int64_t limit)
    : path_(std::move(path)), temporary_(path_ + ".temp"), notes_(temporary_ + ".from"), url_(std::move(url)), limit_(limit) {
    std::size_t slash = path_.rfind('/');
    if (slash != std::string::npos) FileSteps::MakeFolder(path_.substr(0, slash));
    file_ = ::open(temporary_.c_str(), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0644);
    if (file_ < 0) FileSteps::Fail(temporary_);
    if (::flock(file_, LOCK_EX | LOCK_NB) != 0) {
        Close();
        throw std::runtime_error(path_ + " is already being downloaded");
    }
    std::string notes = FileSteps::ReadWhole(notes_).value_or("");
    std::string_view rest = notes;
    bool isSame = TakeUntil(rest, '\n') == url_;
    std::string version(TakeUntil(rest, '\n'));
    std::int64_t length = Number(TakeUntil(rest, '\n')), total = Number(TakeUntil(rest, '\n'));
    if (isSame && length > 0 && total >= 0 && ::lseek(file_, 0, SEEK_END) >= length) {
        version_ = version;
        length_ = remembered_ = length;
        total_ = total;
    }
    // Remove the bytes after those that were noted: they may be gaps that a power cut has left.
    if (::ftruncate(file_, length_) != 0 || ::lseek(file_, 0, SEEK_END) < 0) FileSteps::Fail(temporary_);
}

DownloadedFile::~DownloadedFile() {
    if (file_ < 0) return;
    try {
        if (length_ > 0) Remember();
    } catch (const std::exception& e) {
        Log::Warning("the part of a download can't be kept: {}", e.what());
        length_ = 0;
    }
    Close();
    if (length_ > 0) return;
    ::unlink(temporary_.c_str());
    ::unlink(notes_.c_str());
}

void DownloadedFile::Close() {
    if (file_ >= 0) ::close(file_);
    file_ = -1;
}

void DownloadedFile::Remember() {
    if (remembered_ == length_) return;
    if (::fdatasync(file_) != 0) FileSteps::Fail(temporary_);
    FileSteps::Replace(notes_, fmt::format("{}\n{}\n{}\n{}\n", url_, version_, length_, total_));
    remembered_ = length_;
}

void DownloadedFile::StartOver() {
    ::unlink(notes_.c_str());
    length_ = total_ = remembered_ = 0;
    version_.clear();
    if (::ftruncate(file_, 0) != 0 || ::lseek(file_, 0, SEEK_SET) < 0) FileSteps::Fail(temporary_);
}

DownloadedFile::Next DownloadedFile::Begin(const HttpAnswer& head, std::int64_t announced) {
    if (head.status == 206) {
        // "bytes 400-999/1000"; the total may be "*".
        std::string_view range = head.Header("Content-Range");
        bool isBytes = range.starts_with("bytes ");
        range.remove_prefix(isBytes ? 6 : 0);
        std::int64_t first = Number(TakeUntil(range, '-')), last = Number(TakeUntil(range, '/')), total = Number(range);
        bool fits = isBytes && length_ > 0 && first == length_ && last >= first && (total < 0 || last == total - 1) &&
                    (total_ == 0 || total < 0 || total == total_);
        std::string version = VersionOf(head);
        if (!fits || (!version.empty() && version != version_)) return Next::StartOver;
        total_ = last + 1;
    } else {
        if (length_ > 0) StartOver();
        total_ = std::max<std::int64_t>(announced, 0);
        version_ = VersionOf(head);
    }
    if (total_ > limit_) throw std::runtime_error(fmt::format("the file is too long: {} bytes", total_));
    return Next::Take;
}

void DownloadedFile::Append(std::string_view bytes) {
    if (length_ + std::int64_t(bytes.size()) > limit_) {
        StartOver();
        throw std::runtime_error("the file is too long");
    }
    while (!bytes.empty()) {
        ssize_t put = ::write(file_, bytes.data(), bytes.size());
        if (put < 0 && errno == EINTR) continue;
        if (put < 0) {
            int why = errno;
            // Free the space, because the player's records need it more than an incomplete file does.
            StartOver();
            errno = why;
            FileSteps::Fail(temporary_);
        }
        length_ += put;
        bytes.remove_prefix(std::size_t(put));
    }
    if (length_ - remembered_ >= RememberEvery) Remember();
}

void DownloadedFile::Complete() {
    if (total_ > 0 && length_ != total_) throw std::runtime_error(fmt::format("{} of {} bytes arrived", length_, total_));
    if (::fsync(file_) != 0) FileSteps::Fail(temporary_);
    FileSteps::MoveOver(temporary_, path_);
    Close();
    ::unlink(notes_.c_str());
}
