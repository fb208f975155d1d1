#include "engine/storage/Files.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <random>
#include <thread>

#include "TemporaryFolder.h"

thread_local int flushesByThisThread = 0;  // counts calls of fsync(); PhoneTest uses it, too

// fsync() and rename() below replace the system's own functions in the whole test program, to see what a power cut would leave.
namespace {
thread_local bool isWatching = false;  // for each thread, because other threads may also write files
struct Seen {
    std::map<ino_t, std::string> flushed;  // each file's content at its last flush, by inode
    std::vector<std::string> faults;
    bool isFolderFlushed = false;
} seen;

std::string ContentOf(const std::string& path) { return FileSteps::ReadWhole(path).value_or("none"); }
}  // namespace

extern "C" int fsync(int file) {
    static auto real = reinterpret_cast<int (*)(int)>(dlsym(RTLD_NEXT, "fsync"));
    int result = real(file);
    ++flushesByThisThread;
    struct stat about;
    if (isWatching && fstat(file, &about) == 0) {
        if (S_ISDIR(about.st_mode)) seen.isFolderFlushed = true;
        else seen.flushed[about.st_ino] = ContentOf(fmt::format("/proc/self/fd/{}", file));
    }
    return result;
}

extern "C" int rename(const char* from, const char* to) noexcept {
    static auto real = reinterpret_cast<int (*)(const char*, const char*)>(dlsym(RTLD_NEXT, "rename"));
    struct stat about;
    if (isWatching && stat(from, &about) == 0) {
        if (!seen.flushed.contains(about.st_ino) || seen.flushed[about.st_ino] != ContentOf(from))
            seen.faults.push_back(fmt::format("{} takes its place before it is on the disk", to));
        seen.isFolderFlushed = false;
    }
    return real(from, to);
}

namespace {
class FilesTest : public testing::Test {
protected:
    FilesTest() { Log::SetQuiet(true); }
    ~FilesTest() override { Log::SetQuiet(false); }
    TemporaryFolder folder;
    Files files{folder.path + "/"};
};
}  // namespace

TEST_F(FilesTest, AcceptsANameOrItsFullPath) {
    ASSERT_TRUE(files.Write("Text/new/b", "mine"));
    ASSERT_TRUE(files.Write("Text/a", ""));
    ASSERT_TRUE(files.Write("Text/.hidden", ""));
    EXPECT_EQ(files.PathOf("./Text//new/b"), folder.path + "/Text/new/b");
    EXPECT_EQ(files.Read(folder.path + "/Text/new/b"), "mine");
    EXPECT_EQ(files.List("Text"), std::vector<std::string>{"a"});
    EXPECT_FALSE(files.Read("Text/none"));
    EXPECT_FALSE(files.Read("Text")) << "a folder can't be read as a file";
}

TEST_F(FilesTest, RefusesNamesThatLeadOutOfTheFolder) {
    FileSteps::Replace(folder.path + "x", "a neighbour's");
    std::string name = folder.path.substr(folder.path.rfind('/') + 1);
    const std::string hostile[] = {"..", "../" + name + "x", "a/../../" + name + "x", "a/..", "/etc/hostname", folder.path + "x", folder.path + "/../" + name + "x",
                                   std::string("a\0b", 3), "//etc/hostname", "./../x"};
    for (const std::string& each : hostile) {
        SCOPED_TRACE(each);
        EXPECT_FALSE(files.Read(each));
        EXPECT_FALSE(files.Write(each, "x"));
        EXPECT_TRUE(files.List(each).empty());
        EXPECT_EQ(files.PathOf(each), "");
    }
    EXPECT_EQ(ContentOf(folder.path + "x"), "a neighbour's");
    std::filesystem::remove(folder.path + "x");
    // Unusual names that stay inside the folder.
    for (std::string each : {"..a", "a..", "...", "a b\n%s", "ä\\..\\b", "-rf *"}) {
        EXPECT_TRUE(files.Write(each, each));
        EXPECT_EQ(files.Read(each), each);
    }
}

TEST_F(FilesTest, FlushesANewFileBeforeItReplacesTheOldOne) {
    for (const char* text : {"first", "second", ""}) {
        seen = {};
        isWatching = true;
        bool isWritten = files.Write("deep/below/save", text);
        isWatching = false;
        EXPECT_TRUE(isWritten);
        EXPECT_EQ(seen.faults, std::vector<std::string>{});
        EXPECT_TRUE(seen.isFolderFlushed) << "the folder is flushed, too, or the new name may be lost";
        EXPECT_EQ(files.Read("deep/below/save"), text);
    }
}

TEST_F(FilesTest, KeepsTheOldOrNewFileWhenTheProcessIsKilled) {
    std::mt19937 random(3);
    auto text = [](int number) { return std::string(std::size_t(20000 + number * 100), char('a' + number % 26)); };
    int last = 0;
    ASSERT_TRUE(files.Write("save", text(0)));
    for (int round = 0; round < 100; ++round) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        pid_t child = fork();
        ASSERT_NE(child, -1) << "a child process can be started";
        if (child == 0)
            for (int number = last + 1;; ++number)
                if (!files.Write("save", text(number)) || write(reports[1], "x", 1) < 0) _exit(1);
        close(reports[1]);
        char written;
        ASSERT_EQ(read(reports[0], &written, 1), 1);
        usleep(random() % 3000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(reports[0]);
        std::string found = files.Read("save").value_or("");
        int number = (int(found.size()) - 20000) / 100;
        ASSERT_GT(number, last);
        ASSERT_EQ(found, text(number));
        last = number;
    }
    EXPECT_EQ(files.List("").size(), 1u);
}

TEST_F(FilesTest, KeepsTheOldFileWhenTheDiskRefuses) {
    ASSERT_TRUE(files.Write("save", "old"));
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit small{1000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_FALSE(files.Write("save", std::string(2000, 'x')));
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, SIG_DFL);
    EXPECT_EQ(files.Read("save"), "old");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 1) << "no unfinished file is left";
    EXPECT_FALSE(files.Write("save/below", "x")) << "a file can't be used as a folder";
    FileSteps::MakeFolder(folder.path + "/below");
    EXPECT_FALSE(files.Write("below", "x"));
}

TEST_F(FilesTest, ReadsWholeFilesWhileOthersWrite) {
    files.Write("shared", std::string(5000, 'a'));
    std::atomic<int> wrong = 0;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 200; ++i) {
                if (thread % 2) wrong += !files.Write("shared", std::string(std::size_t(5000 + i), char('a' + i % 26)));
                std::string found = files.Read("shared").value_or("");
                wrong += found.size() < 5000 || found.find_first_not_of(found[0]) != found.npos;
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
}
