#pragma once
#include "core/mono_singleton.h"
#include "platform/diagnostics/console_command.h"
#include <map>

// Knows the commands of the developers' console, and runs lines: the first word is the command, the others
// are its arguments, with quotes around those that contain blanks.
class Console : public TSingleton<Console> {
public:
    void Add(std::span<const ConsoleCommand> commands);
    void Remove(std::span<const ConsoleCommand> commands);

    // The text to show to the developer; empty if the command succeeded without one.
    std::string Run(std::string_view line);
    // The possible completions of the last word, and the command's description.
    std::vector<std::string> Complete(std::string_view line) const;
    std::string Help(std::string_view line) const;

private:
    const ConsoleCommand* Find(std::string_view name) const;   // ignores case
    std::map<std::string, const ConsoleCommand*> commands_;    // by lower-case name
};

// Base class for components of the console object that provide tables of commands.
template <class T> class ConsoleCommands : public MonoSingleton<T> {
public:
    void WhenStarted() override {
        for (const auto& table : T::Tables()) Console::Instance().Add(table);
    }

    void WhenQuitting() override {
        for (const auto& table : T::Tables()) Console::Instance().Remove(table);
        MonoSingleton<T>::WhenQuitting();
    }
};
