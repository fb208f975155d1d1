// tools/packages.txt and tools/packages.sh: which packages the game needs, and how they get onto computers with other packages.
#include <fcntl.h>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"

static std::set<std::string> Lines(const std::string& command) {
    std::istringstream said(RunCommand(command).second);
    std::set<std::string> lines;
    for (std::string line; std::getline(said, line);) lines.insert(line);
    return lines;
}

// The game must compile on a new machine on which only the packages of tools/packages.txt were installed. No header may come from another
// package that happens to be here.
TEST(PackagesTest, InstallEachHeaderThatTheBuildReads) {
    if (RunCommand("command -v apt-cache").first != 0) GTEST_SKIP() << "this system has no apt-cache";
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    auto read = Lines("ninja -C " + ShellWord(build) + " -t deps | grep -o '/usr/.*' | sort -u | xargs realpath | sort -u | xargs dpkg -S 2> /dev/null | cut -d : -f 1");
    EXPECT_TRUE(read.contains("libgtest-dev")) << "this test includes its headers";
    // This needs no downloaded package lists, because apt knows the dependencies of installed packages.
    auto brought = Lines(
        "apt-cache depends --recurse --installed --no-recommends --no-suggests --no-conflicts --no-breaks --no-replaces --no-enhances "
        "$(tr '|' ' ' < tools/packages.txt) | grep '^[a-z0-9]'");
    for (const std::string& package : read)
        EXPECT_TRUE(brought.contains(package)) << "the build reads headers of " << package << ", which no package in tools/packages.txt installs";
}

// ---- installations on computers with other packages: apt is real, but only simulates them

static std::string Offered(const std::string& name, int version, const std::string& more = "Priority: optional") {
    return fmt::format("Package: {}\nVersion: {}\nArchitecture: all\nMaintainer: test\nDescription: test\nFilename: none\nSize: 1\n{}\n\n", name, version, more);
}
static std::string Installed(const std::string& name, int version, const std::string& status = "install ok installed", const std::string& architecture = "all") {
    return fmt::format("Package: {}\nVersion: {}\nArchitecture: {}\nMaintainer: test\nDescription: test\nStatus: {}\n\n", name, version, architecture, status);
}

struct InstallationTest : testing::Test {
    TemporaryFolder folder;

    void SetUp() override {
        if (RunCommand("command -v apt-get").first != 0) GTEST_SKIP() << "this system has no apt-get";
        for (const char* name : {"build", "stable", "backports", "lists/partial", "empty"}) std::filesystem::create_directories(folder.path + "/" + name);
        Write("stable/Packages", Offered("sound", 1, "Depends: server-a | server-b") + Offered("server-a", 1, "Conflicts: desktop") + Offered("server-b", 1) +
                                     Offered("library", 1) + Offered("library-dev", 1, "Depends: library (= 1)"));
        Write("backports/Packages", Offered("library-dev", 2, "Depends: library (= 2)"));
        Write("apt.conf", fmt::format(R"(Dir::State "{0}"; Dir::State::status "{0}/status"; Dir::Cache::pkgcache ""; Dir::Cache::srcpkgcache ""; Dir::Etc "{0}";
                                         Dir::Etc::Parts "{0}/empty"; Dir::Etc::SourceParts "{0}/empty"; Dir::Etc::PreferencesParts "{0}/empty"; Dir::Log "{0}";
                                         APT::Architecture "amd64"; APT::Architectures "amd64"; APT::Get::Simulate "true"; APT::Sandbox::User ""; Acquire::Languages "none";)",
                                      folder.path));
        auto [status, said] = Run("", R"(
            for suite in stable backports; do
              sum=$(sha256sum < $suite/Packages)
              printf 'Suite: test-%s\nSHA256:\n %s %s Packages\n' $suite ${sum% *} $(stat -c %s $suite/Packages) > $suite/Release
              printf 'deb [trusted=yes] file:%s/%s ./\n' $PWD $suite >> sources.list
            done
            echo 'NotAutomatic: yes' >> backports/Release
            apt-get update)");
        ASSERT_EQ(status, 0) << said;
    }
    void Write(const std::string& name, const std::string& text) { std::ofstream(folder.path + "/" + name) << text; }

    // Runs the commands on a computer with these packages, with the same options of bash as ./play. Returns the exit status and the output.
    std::pair<int, std::string> Run(const std::string& installed, const std::string& commands) {
        Write("status", installed);
        return RunCommand(fmt::format("here=$PWD; cd {}; APT_CONFIG=$PWD/apt.conf DPKG_ADMINDIR=$PWD bash -euo pipefail -c {} bash \"$here\"", folder.path,
                                      ShellWord(commands)));
    }
    // Installs these needs as an ordinary user. Returns what the script prints, and what apt does.
    std::string Install(const std::string& installed, const std::string& needs, const std::string& sudo = R"([ "$1" = -nv ] || "$@")") {
        return Run(installed, fmt::format("id() {{ echo 1000; }}; sudo() {{ {}; }}; . \"$1/tools/prepare.sh\"; install_packages {}; cat build/install.log", sudo, ShellWord(needs)))
            .second;
    }
};

TEST_F(InstallationTest, KeepsInstalledPackages) {
    struct Case {
        std::string installed, need, expected;
    };
    for (const auto& [installed, need, expected] : std::vector<Case>{
             {"", "sound", "Inst server-a (1"},
             {Installed("desktop", 1), "sound", "Inst server-b (1"},
             {Installed("desktop", 1), "server-a|server-b", "Inst server-b (1"},
             {Installed("library", 2), "library-dev", "Inst library-dev (2"},
         }) {
        const std::string said = Install(installed, need);
        EXPECT_NE(said.find(expected), std::string::npos) << need << " on a computer with:\n"
                                                          << installed << said;
        EXPECT_EQ(said.find("Remv"), std::string::npos) << said;
    }
}

TEST_F(InstallationTest, ShowsWhatAptSaysIsInTheWay) {
    struct Case {
        std::string installed, need, expected;
    };
    for (const auto& [installed, need, expected] : std::vector<Case>{
             {Installed("desktop", 1), "server-a", "will be REMOVED:\n  desktop\nE: Packages need to be removed but remove is disabled.\n"},
             {Installed("library", 0, "hold ok installed"), "library-dev", " library (= 1)"},
         }) {
        const std::string said = Install(installed, need);
        EXPECT_NE(said.find(expected), std::string::npos) << need << " on a computer with:\n"
                                                          << installed << said;
    }
}

TEST_F(InstallationTest, WaitsForOtherInstallations) {
    const std::string lock = folder.path + "/lists/lock";
    const int other = open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    ASSERT_EQ(lockf(other, F_LOCK, 0), 0);
    // The second wait deletes the file. Then apt creates a new one, which isn't locked.
    // A source that is listed twice makes apt print warnings after its message about the lock.
    const auto [status, said] = Run("", R"(sleep() { mkdir waited || rm lists/lock; } 2> /dev/null; . "$1/tools/prepare.sh"
                                           sed -i p sources.list; root=(); apt update -o APT::Get::Simulate=false
                                           ! grep " lock" build/install.log)");
    EXPECT_EQ(status, 0);
    EXPECT_EQ(said, "Another program is installing packages (tests). Waiting until it ends.\n");
    close(other);
}

TEST_F(InstallationTest, SaysWhatHelpsWithoutSudo) {
    const std::string desktop = Installed("desktop", 1);
    EXPECT_NE(Install(desktop, "sound", "echo sudo: a password is required; false").find("the password with which you log in"), std::string::npos);

    const std::string said = Install(desktop, "server-a|server-b", "echo Sorry, user tom may not run sudo on here.; false");
    const size_t command = said.find("\nsu - -c ");
    ASSERT_NE(command, std::string::npos) << said;
    const std::string installation = Run(desktop, "su() { bash -c \"$3\"; }" + said.substr(command)).second;
    EXPECT_NE(installation.find("Inst server-b"), std::string::npos) << installation;
}

TEST_F(InstallationTest, FindsWhatIsMissing) {
    const std::string installed = Installed("a", 1) + Installed("b++", 1, "install ok installed\nProvides: c (= 1), d") + Installed("e", 1, "deinstall ok config-files") +
                                  Installed("f", 1, "install ok half-configured") + Installed("g", 1, "install ok installed", "m68k");
    EXPECT_EQ(Run(installed, ". \"$1/tools/prepare.sh\"; missing_packages a b++ c d 'x|a' e f g 'x|y'").second, "e f g x|y ");
}
