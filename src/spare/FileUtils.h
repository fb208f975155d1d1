#pragma once
// Small operations on text files. What the file system refuses is a std::system_error.
#include <string>
#include <string_view>

namespace CFramework::FileUtils {
void CopyFile(const std::string& srcFilename, const std::string& dstFilename);  // replaces the destination
std::string GetFirstMatchLine(const std::string& path, std::string_view word);  // the first line with this word, or nothing
bool Replace(const std::string& filePath, std::string_view below, std::string_view newText);  // false when there was nothing to replace
}  // namespace CFramework::FileUtils
namespace FileUtils = CFramework::FileUtils;
