#pragma once
#include "core/mono_singleton.h"
#include "platform/diagnostics/console_command.h"
#include <map>

// The commands that the developers' console knows, and what it does with a line: its first word is the
// command, the others are its arguments, with quotes around one that has blanks.
class Console : public TSingleton<Console> {
public:
    void Add(std::span<const ConsoleCommand> commands);
    void Remove(std::span<const ConsoleCommand> commands);

    // What the developer reads of it; empty: it did what he wanted.
    std::string Run(std::string_view line);
    // The lines that the last word can become, and what the command is about.
    std::vector<std::string> Complete(std::string_view line) const;
    std::string Help(std::string_view line) const;

private:
    const ConsoleCommand* Find(std::string_view name) const;   // in large or small letters
    std::map<std::string, const ConsoleCommand*> commands_;    // by the name in small letters
};

// Components of the console object, which bring tables of commands with them.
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
