#pragma once
// What was copied, for other programs to paste. Without a window it stays here.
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
