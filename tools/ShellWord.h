#pragma once
#include <string>

// One word for the shell, whatever it holds.
inline std::string ShellWord(std::string text) {
    const std::string mark = R"('\'')";
    for (size_t at = 0; (at = text.find('\'', at)) != std::string::npos; at += mark.size()) text.replace(at, 1, mark);
    return "'" + text + "'";
}
