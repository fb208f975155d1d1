#pragma once
// A file that is being downloaded as FILE.temp. FILE.temp.from has its address, its version and how many bytes are safely on the disk, so
// that only parts of one version are joined.
#include <cstdint>
#include <string>
#include <string_view>

#include "spare/web/Http.h"

class DownloadedFile {
public:
    DownloadedFile(std::string path, std::string url, std::int64_t limit);
    ~DownloadedFile();  // keeps what has arrived for the next attempt
    DownloadedFile(const DownloadedFile&) = delete;
    DownloadedFile& operator=(const DownloadedFile&) = delete;

    std::int64_t Length() const { return length_; }
    std::int64_t Total() const { return total_; }  // 0: unknown
    const std::string& Version() const { return version_; }
    void StartOver();

    // Whether to take the body that follows the headers, or to request the whole file again. Begin(), Append() and Complete() throw when
    // the download can't continue.
    enum class Next { Take, StartOver };
    Next Begin(const HttpAnswer& head, std::int64_t announced);
    void Append(std::string_view bytes);
    void Complete();

private:
    void Remember();
    void Close();

    std::string path_, temporary_, notes_, url_, version_;
    std::int64_t limit_, length_ = 0, total_ = 0, remembered_ = 0;
    int file_ = -1;
};
