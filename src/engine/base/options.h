#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {

// A command-line option of the program. Any module offers one by defining it in a .cpp file:
//
//     static const Option serverOption{"server", "ADDRESS", "plays on the servers there"};
//     ...
//     if (const std::optional<std::string> address = Options::Find("server")) ...
struct Option {
    // Without an argument the option is a mere switch.
    Option(const char* name, const char* argument, const char* help);
    const char* name;
    const char* argument;
    const char* help;
};

// The command-line options that were chosen for the current client.
class Options {
public:
    // "--size 1280x720", "--size=1280x720", "--offscreen". ArgumentException for what no option accounts for.
    static void Read(const std::vector<std::string>& arguments);
    // Chooses an option in code: for tests, and for defaults.
    static void Set(const std::string& name, const std::string& value = "");

    // The argument, or an empty text for a switch; none unless it was given.
    static std::optional<std::string> Find(const std::string& name);
    static bool IsSet(const std::string& name) { return Find(name).has_value(); }

    // All options in alphabetical order, one to a line.
    static std::string Help();
};

// A small scene that shows what a module can do: "./run --sample ui". Defined like an option.
struct Sample {
    Sample(const char* name, const char* help, void (*show)());
    const char* name;
    const char* help;
    void (*show)();

    // None when there is no such sample.
    static const Sample* Find(const std::string& name);
    // All samples, by name.
    static std::vector<const Sample*> All();
};

}  // namespace game
