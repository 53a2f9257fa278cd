/*
 * Runs each fuzz target over the files saved for it under net/corpus; a crash or an exception
 * fails the test.
 */
#include "base/fuzz.h"
#include "base/log.h"
#include "engine/files.h"
#include "net/receivers.h"
#include <filesystem>
#include <gtest/gtest.h>

// What the fuzzer found once stays harmless.
TEST(Corpus, DoesNoHarm) {
    const LogCapture quiet;
    for (const FuzzTarget* target : FuzzTarget::All()) {
        int files = 0;
        for (const auto& file :
             std::filesystem::directory_iterator(std::string("net/corpus/") + target->name)) {
            SCOPED_TRACE(file.path());
            target->read(*ReadFile(file.path()));
            ++files;
        }
        // Without this, an empty folder would pass although nothing was read.
        EXPECT_GT(files, 0) << target->name;
    }
    GameMsg::Receivers::Clear();
}
