// Each test starts with an empty log, whatever ran before it in the same program.
#include <gtest/gtest.h>

#include "engine/Log.h"

namespace {
struct FreshLog : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Log::Clear(); }
};
const bool isFresh = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new FreshLog);
    return true;
}();
}  // namespace
