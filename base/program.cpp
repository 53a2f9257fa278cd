/*
 * Matches command-line arguments with options, whose `take` functions write straight into the
 * caller's variables, then hands over to `run`. Arguments are handled one by one, so values given
 * before a faulty one have already been stored.
 */
#include "base/program.h"
#include "base/numbers.h"
#include <algorithm>
#include <cstdio>
#include <stdexcept>

// Keeps a reference, as the other constructors do, so the variable must outlive the option.
ProgramOption::ProgramOption(std::string_view name, bool& flag)
    : name(name), hasValue(false), take([&flag](std::string_view) { flag = true; }) {}

ProgramOption::ProgramOption(std::string_view name, std::string& text)
    : name(name), hasValue(true), take([&text](std::string_view value) { text = value; }) {}

ProgramOption::ProgramOption(std::string_view name, int& number, int least)
    : name(name), hasValue(true), take([&number, least](std::string_view value) {
          const auto parsed = ParseNumber<int>(value);
          if (!parsed || *parsed < least)
              throw std::invalid_argument("'" + std::string(value) + "' isn't a number (" +
                                          std::to_string(least) + " or more)");
          number = *parsed;
      }) {}

int RunProgram(int count, char** arguments, const char* usage, const std::vector<ProgramOption>& options,
               const std::function<int()>& run) try {
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        // fputs returns a negative number if it fails, which makes the exit code 1 instead of 0.
        if (name == "--help") return std::fputs(usage, stdout) < 0;
        const auto option =
            std::find_if(options.begin(), options.end(), [&](const auto& o) { return o.name == name; });
        if (option == options.end()) throw std::invalid_argument("unknown option " + std::string(name));
        // Moves on to the value. For a flag, `i` stays, and `take` gets the option's own name,
        // which it ignores.
        if (option->hasValue && ++i == count)
            throw std::invalid_argument(std::string(name) + " needs a value");
        option->take(arguments[i]);
    }
    return run();
} catch (const std::invalid_argument& error) {
    // Caught before std::exception, its base class, whose handler would otherwise take these too.
    std::fprintf(stderr, "%s\n%s", error.what(), usage);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
