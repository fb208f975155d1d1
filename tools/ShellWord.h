#pragma once
#include <string>

// Quotes the text, so that a shell takes it as one word.
inline std::string ShellWord(std::string text) {
    const std::string mark = R"('\'')";
    for (size_t at = 0; (at = text.find('\'', at)) != std::string::npos; at += mark.size()) text.replace(at, 1, mark);
    return "'" + text + "'";
}
