#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// An option of the command line, and where its value goes. A bool has none: it is true when the option is
// there.
struct ProgramOption {
    ProgramOption(std::string_view n, bool& flag);
    ProgramOption(std::string_view n, std::string& text);
    ProgramOption(std::string_view n, int& number, int least = 0);

    std::string_view name;
    bool hasValue;
    std::function<void(std::string_view)> take;   // throws std::invalid_argument
};

// What every main() does: reads the command line and runs the program, whose exit code it returns. --help
// prints the usage; so does a wrong command line, with what is wrong and exit code 2. Any error that leaves
// `run` is printed, and the code is 1.
int RunProgram(int count, char** arguments, const char* usage, const std::vector<ProgramOption>& options,
               const std::function<int()>& run);
