#pragma once
#include <string_view>
#include <vector>

// A function that reads bytes from outside, for the fuzzer: whatever the bytes are, it must not crash, hang
// or leak.
//
//     FUZZ(JsonMessages) {   // in protocol/messages_fuzz.cpp
//         try { message.Deserialize(bytes); } catch (const std::exception&) {}
//     }
//
// `tools/fuzz protocol JsonMessages 600` searches 600 seconds for bytes that do harm. Every test run also
// reads the files in protocol/corpus/JsonMessages/.
struct FuzzTarget {
    using Read = void (*)(std::string_view bytes);
    FuzzTarget(const char* n, Read r) : name(n), read(r) { All().push_back(this); }
    const char* const name;
    const Read read;

    static std::vector<const FuzzTarget*>& All() {
        static std::vector<const FuzzTarget*> all;
        return all;
    }
};

#define FUZZ(name)                                                                                           \
    static void Read##name(std::string_view bytes);                                                          \
    static const FuzzTarget fuzz##name{#name, Read##name};                                                   \
    static void Read##name([[maybe_unused]] std::string_view bytes)
