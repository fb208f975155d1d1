#include "engine/platform/Terminal.h"

#include <gtest/gtest.h>

#include <csignal>

TEST(TerminalTest, KeepsTheGameRunningWhenItIsClosed) {
    for (int signal : {SIGHUP, SIGPIPE})
        EXPECT_EXIT(
            {
                std::signal(signal, SIG_DFL);
                Terminal::Detach();
                for (int i = 0; i < 2; ++i) raise(signal);
                _exit(0);
            },
            testing::ExitedWithCode(0), "");
}
