// The tables keep the pace that the game wants: a patient player's six weeks stay inside their bounds.
#include <gtest/gtest.h>
#include <sys/wait.h>

TEST(PaceTest, SixWeeksOfAPatientPlayerKeepTheirBounds) {
    ASSERT_TRUE(std::filesystem::exists("build/content/index")) << "build the content first: ./test";
    std::string tool = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-economy").string();
    FILE* pipe = popen(fmt::format("'{}' --summary 2>&1", tool).c_str(), "r");
    std::string said;
    for (int c; (c = std::fgetc(pipe)) != EOF;) said += char(c);
    EXPECT_EQ(WEXITSTATUS(pclose(pipe)), 0) << "Change the tables until this holds again; tools/economy shows what he buys.\n" << said;
    EXPECT_NE(said.find("last chapter"), std::string::npos) << said;
}
