#include "net/net_test.h"
#include "net/waiting.h"

namespace {
using Waits = Net;

TEST_F(Waits, TheLoadingPanelStaysUntilAllAreOver) {
    Waiting first;
    first.Begin();
    {
        Waiting second;
        second.Begin();
        second.End();
        second.Begin();
        first.End();
        EXPECT_EQ(Taken(), "+LoadingPanel +LoadingPanel +LoadingPanel ");
    }
    EXPECT_EQ(Taken(), "-LoadingPanel ");
    first.Begin();
    Waiting::EndAll();
    first.End();
    EXPECT_EQ(Taken(), "+LoadingPanel -LoadingPanel ");
}
}   // namespace
