#pragma once
// The text that was copied, for other programs to paste. Without a window, only the game has it.
#include <functional>
#include <string>

#include "engine/Context.h"

struct Clipboard {
    std::string text;
    std::function<void(const std::string&)> handOver;
    static void Copy(std::string what) {
        Clipboard& board = Context::Of<Clipboard>();
        board.text = std::move(what);
        if (board.handOver) board.handOver(board.text);
    }
};
