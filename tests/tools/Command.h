#pragma once
// Runs a shell command. Returns its exit status and its output, including errors.
#include <sys/wait.h>

#include <cstdio>
#include <string>
#include <utility>

#include "../../tools/ShellWord.h"

inline std::pair<int, std::string> RunCommand(const std::string& command) {
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    std::string said;
    for (int c; (c = std::fgetc(pipe)) != EOF;) said += char(c);
    return {WEXITSTATUS(pclose(pipe)), said};
}
