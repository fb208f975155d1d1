#include "engine/platform/Terminal.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>

void Terminal::Detach() {
    // Set an empty handler, because programs that the game starts would inherit an ignored signal.
    for (int signal : {SIGPIPE, SIGHUP}) std::signal(signal, [](int) {});
    // Open /dev/null for closed standard streams. Otherwise the next file that the game opens would get their descriptor and their output.
    for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(stream, F_GETFD) == -1 && open("/dev/null", O_RDWR) == -1) return;
}
