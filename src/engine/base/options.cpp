/*
 * Collects options and samples into tables as their static objects are constructed, and keeps the
 * chosen values per client. Read splits each argument into name and value, checks it against the
 * option table and hands it to Set, which writes to the current client's map; Find reads from
 * there. So Read, Set and Find need a current client, while Help and the sample lookups use only
 * the tables.
 */
#include "engine/base/options.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {

namespace {

// Filled before main, and only read from then on.
template <class T>
std::vector<const T*>& Table() {
    // Made by the first call, so static options in other source files can register in whatever
    // order they are constructed.
    static std::vector<const T*> table;
    return table;
}

template <class T>
const T* FindIn(std::string_view name) {
    for (const T* each : Table<T>()) {
        if (each->name == name) return each;
    }
    return nullptr;
}

template <class T>
std::vector<const T*> Sorted() {
    // Sorts a copy; the table stays in order of registration.
    std::vector<const T*> all = Table<T>();
    std::sort(all.begin(), all.end(),
              [](const T* a, const T* b) { return std::string_view(a->name) < b->name; });
    return all;
}

constinit ClientLocal<std::map<std::string, std::string>> chosen;

}  // namespace

Option::Option(const char* name, const char* argument, const char* help)
    : name(name), argument(argument), help(help) {
    // Keeps the address, so the option has to outlive every lookup; static storage sees to that.
    Table<Option>().push_back(this);
}

Sample::Sample(const char* name, const char* help, void (*show)()) : name(name), help(help), show(show) {
    Table<Sample>().push_back(this);
}

const Sample* Sample::Find(const std::string& name) {
    return FindIn<Sample>(name);
}
std::vector<const Sample*> Sample::All() {
    return Sorted<Sample>();
}

void Options::Read(const std::vector<std::string>& arguments) {
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view given = arguments[i];
        const size_t equals = given.find('=');
        // Without '=' the position is npos, and substr then gives the whole argument.
        const std::string name(given.substr(0, equals));
        const Option* option =
            name.starts_with("--") ? FindIn<Option>(std::string_view(name).substr(2)) : nullptr;
        if (!option) throw ArgumentException("Unknown option " + name);
        std::string value;
        if (equals != std::string_view::npos) {
            if (!option->argument) throw ArgumentException("Option " + name + " takes no argument");
            // Split at the first '=' only: "--a=b=c" gives the value "b=c", and "--a=" an empty
            // one.
            value = given.substr(equals + 1);
        } else if (option->argument) {
            if (i + 1 == arguments.size())
                throw ArgumentException("Option " + name + " needs " + option->argument);
            // Takes the next argument as it is, even one that starts with "--", and steps past it.
            value = arguments[++i];
        }
        // Stored one by one: a repeated option keeps its last value, and those before a failing
        // argument stay set.
        Set(option->name, value);
    }
}

void Options::Set(const std::string& name, const std::string& value) {
    (*chosen)[name] = value;
}

std::optional<std::string> Options::Find(const std::string& name) {
    const auto found = chosen->find(name);
    return found == chosen->end() ? std::nullopt : std::optional<std::string>(found->second);
}

std::string Options::Help() {
    std::string text;
    for (const Option* option : Sorted<Option>()) {
        std::string line = std::string("  --") + option->name +
                           (option->argument ? std::string(" ") + option->argument : "");
        // Pads to column 26 but leaves at least two spaces: 18 characters grow to 26, while 30
        // grow to 32 and push their help text to the right.
        line.resize(std::max<size_t>(line.size() + 2, 26), ' ');
        text += line + option->help + "\n";
    }
    return text;
}

}  // namespace game
