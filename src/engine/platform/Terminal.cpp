#include "engine/platform/Terminal.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>

void Terminal::Detach() {
    for (int signal : {SIGPIPE, SIGHUP}) std::signal(signal, [](int) {});  // not ignored: programs that the game starts would inherit that
    // A file that the game opens must not take the place of a closed standard stream: all that is written there would go into it.
    for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(stream, F_GETFD) == -1 && open("/dev/null", O_RDWR) == -1) return;
}
