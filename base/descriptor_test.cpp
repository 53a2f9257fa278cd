/*
 * Uses the two ends of a pipe to check that a moved Descriptor hands over its file and closes it
 * once.
 */
#include "base/descriptor.h"
#include <cerrno>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {
bool IsOpen(int number) { return fcntl(number, F_GETFD) != -1; }

TEST(Descriptor, ClosesItsFileOnceAndKeepsErrno) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    {
        Descriptor first(ends[0]);
        Descriptor second(std::move(first));
        EXPECT_FALSE(first);
        EXPECT_TRUE(IsOpen(ends[0]));
        // Assigning closes ends[0], which second held until now.
        second = Descriptor(ends[1]);
        EXPECT_FALSE(IsOpen(ends[0]));
        EXPECT_TRUE(IsOpen(ends[1]));
        // Set last, so that only the destructors could change it.
        errno = ENOSPC;
    }
    EXPECT_EQ(errno, ENOSPC);
    EXPECT_FALSE(IsOpen(ends[1]));
    Descriptor closedBehindItsBack(ends[1]);
    EXPECT_FALSE(closedBehindItsBack.Close());
    EXPECT_EQ(errno, EBADF);
    EXPECT_TRUE(closedBehindItsBack.Close());   // there is nothing left to close
}
}   // namespace
