#include "spare/FileUtils.h"

#include <filesystem>

namespace fs = std::filesystem;

namespace {
template <class Stream>
Stream Open(const std::string& path) {
    Stream file(path, std::ios::binary);
    if (!file) throw fs::filesystem_error("can't open", path, std::make_error_code(std::errc::io_error));
    return file;
}
}  // namespace

void FileUtils::CopyFile(const std::string& srcFilename, const std::string& dstFilename) {
    fs::path folder = fs::path(dstFilename).parent_path();
    if (!folder.empty() && !fs::exists(folder)) {
        fs::create_directories(folder);
        Log::Info("目录不存在  创建目录");
    }
    fs::copy_file(srcFilename, dstFilename, fs::copy_options::overwrite_existing);
}

std::string FileUtils::GetFirstMatchLine(const std::string& path, std::string_view word) {
    auto file = Open<std::ifstream>(path);
    for (std::string line; std::getline(file, line);) {
        if (!line.empty() && line.back() == '\r') line.pop_back();
        if (line.find(word) != std::string::npos) return line;
    }
    return {};
}

bool FileUtils::Replace(const std::string& filePath, std::string_view below, std::string_view newText) {
    std::stringstream content;
    content << Open<std::ifstream>(filePath).rdbuf();
    std::string text = content.str();
    size_t at = below.empty() ? std::string::npos : text.find(below);
    if (at == std::string::npos) return false;
    for (; at != std::string::npos; at = text.find(below, at + newText.size())) text.replace(at, below.size(), newText);
    Open<std::ofstream>(filePath) << text;
    return true;
}
