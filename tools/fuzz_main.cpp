/*
 * Hands each of the fuzzer's inputs to one registered target, which is looked up at the first
 * input and kept for the whole process. An unknown or missing name prints the possible ones and
 * ends the process with code 2.
 */
#include "base/fuzz.h"
#include "base/log.h"
#include <cstdio>
#include <cstdlib>
#include <cstring>

// Called by the fuzzer: runs the target that FUZZ_TARGET names. tools/fuzz sets it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const FuzzTarget* const target = [] {
        const char* const name = std::getenv("FUZZ_TARGET");
        for (const FuzzTarget* target : FuzzTarget::All())
            if (name && std::strcmp(target->name, name) == 0) return target;
        std::fprintf(stderr, "FUZZ_TARGET must be one of:");
        for (const FuzzTarget* target : FuzzTarget::All()) std::fprintf(stderr, " %s", target->name);
        std::fprintf(stderr, "\n");
        std::exit(2);
    }();
    const LogCapture quiet;
    target->read({reinterpret_cast<const char*>(data), size});
    return 0;
}
