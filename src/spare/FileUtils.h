#pragma once
// Small operations on files. They throw std::system_error when a file can't be opened or copied.
#include <string>
#include <string_view>

namespace CFramework::FileUtils {
void CopyFile(const std::string& srcFilename, const std::string& dstFilename);  // replaces the destination, and creates its folder
std::string GetFirstMatchLine(const std::string& path, std::string_view word);  // the first line that contains `word`; empty when there is none
// Replaces `below` everywhere in the file; returns false when it isn't there.
bool Replace(const std::string& filePath, std::string_view below, std::string_view newText);
}  // namespace CFramework::FileUtils
namespace FileUtils = CFramework::FileUtils;
