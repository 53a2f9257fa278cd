/*
 * Builds a console command from a plain function, taking the names of the arguments from a string
 * and their types from the function's parameters. The constructor passes the function to Take,
 * which fills the argument list through Add and stores in run a wrapper that parses the words and
 * makes the call. Word decides for a parameter type how the usage text calls it and how it is
 * read.
 */
#pragma once
#include "base/numbers.h"
#include <functional>
#include <span>
#include <string>
#include <vector>

// An argument that is true only for "on"; everything else, even ON, is false.
struct OnOff {
    bool on = false;
};

// A command that developers can type at the console. It takes the function's arguments, with their types:
//
//     {"MapHeight", "x z", "Get MapHeight", [](float x, float z) { … }}
//
// An optional argument is a std::optional. `suggestions` complete the first argument.
struct ConsoleCommand {
    using Suggestions = std::span<const char* const>;

    struct Argument {
        std::string name;
        const char* type;
        bool optional;
        Suggestions suggestions;
    };

    template <class Do>
    ConsoleCommand(const char* name, const char* arguments, const char* help, Do run,
                   Suggestions suggestions = {})
        : name(name), help(help) {
        // The plus sign turns a lambda without captures into a function pointer, from which Take
        // deduces the parameter types; a lambda with captures doesn't compile here.
        Take(arguments, suggestions, +run);
    }

    std::string Usage() const;   // "MapHeight x:float z:float"

    std::string name, help;
    std::vector<Argument> arguments;
    std::function<bool(std::span<const std::string> words)> run;   // false if the words don't fit

private:
    template <class T> struct Word {
        static constexpr bool optional = false;
        // The order matters: a double is as large as std::int64_t, so the test for floating point
        // has to come before the one for size.
        static constexpr const char* type = std::is_same_v<T, OnOff>            ? "on/off"
                                            : std::is_same_v<T, bool>           ? "true/false"
                                            : std::is_same_v<T, std::string>    ? "text"
                                            : std::is_floating_point_v<T>       ? "float"
                                            : sizeof(T) == sizeof(std::int64_t) ? "long"
                                                                                : "int";

        static std::optional<T> Read(const std::string* word) {
            // No word was typed for this parameter, which makes a required argument fail.
            if (!word) return std::nullopt;
            if constexpr (std::is_same_v<T, OnOff>)
                return OnOff{*word == "on"};
            else if constexpr (std::is_same_v<T, bool>)
                return ParseBool(*word);
            else if constexpr (std::is_same_v<T, std::string>)
                return *word;
            else
                return ParseNumber<T>(*word);
        }
    };

    template <class T> struct Word<std::optional<T>> : Word<T> {
        static constexpr bool optional = true;

        static std::optional<std::optional<T>> Read(const std::string* word) {
            // The outer optional is set and the inner one is empty: the missing word is accepted,
            // and the function receives std::nullopt.
            if (!word) return std::optional<T>();
            const std::optional<T> read = Word<T>::Read(word);
            return read ? std::optional(read) : std::nullopt;
        }
    };

    // The fold calls Add from left to right, so the names are matched to the function's parameters
    // in their order.
    template <class... A> void Take(std::string_view names, Suggestions suggestions, void (*function)(A...)) {
        (Add(names, Word<A>::type, Word<A>::optional, suggestions), ...);
        // This lambda is called at once, just to turn the number of parameters into the indexes I.
        run = [function]<std::size_t... I>(std::index_sequence<I...>) {
            return [function](std::span<const std::string> words) {
                // Surplus words are refused here, while missing ones reach Read as null.
                if (words.size() > sizeof...(A)) return false;
                const std::tuple read{Word<A>::Read(I < words.size() ? &words[I] : nullptr)...};
                // The function is called after the words have been read, so a line that is refused
                // here has no effect.
                if (!(std::get<I>(read) && ...)) return false;
                function(*std::get<I>(read)...);
                return true;
            };
        }(std::index_sequence_for<A...>());
    }

    void Add(std::string_view& names, const char* type, bool optional, Suggestions& suggestions);
};
