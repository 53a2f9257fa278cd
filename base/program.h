#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// A command-line option, and where its value is stored. A bool takes no value: it becomes true if the option
// is given.
struct ProgramOption {
    ProgramOption(std::string_view name, bool& flag);
    ProgramOption(std::string_view name, std::string& text);
    ProgramOption(std::string_view name, int& number, int least = 0);

    std::string_view name;
    bool hasValue;
    std::function<void(std::string_view)> take;   // throws std::invalid_argument
};

// The common part of every main(): reads the command line, calls `run` and returns its exit code. --help
// prints the usage; so does an invalid command line, after saying what is wrong, with exit code 2. An
// exception from `run` is printed, and the exit code is 1.
int RunProgram(int count, char** arguments, const char* usage, const std::vector<ProgramOption>& options,
               const std::function<int()>& run);
