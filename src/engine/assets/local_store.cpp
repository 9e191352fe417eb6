#include "engine/assets/local_store.h"

#include <map>
#include <variant>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/text/json.h"

namespace game {

struct LocalStore::State {
    std::string file;
    std::map<std::string, std::variant<std::string, int>, std::less<>> values;

    template <class T>
    const T* Find(std::string_view key) const {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : std::get_if<T>(&found->second);
    }
    // False, with all values as they were, when it can't be read.
    bool Read(const std::string& path);
};

LocalStore::State& LocalStore::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

std::string LocalStore::GetText(std::string_view key) {
    const std::string* text = Get().Find<std::string>(key);
    return text ? *text : "";
}

int LocalStore::GetInt(std::string_view key, int defaultValue) {
    const int* value = Get().Find<int>(key);
    return value ? *value : defaultValue;
}

bool LocalStore::Contains(std::string_view key) {
    return Get().values.contains(key);
}
void LocalStore::SetText(std::string_view key, std::string value) {
    Get().values[std::string(key)] = std::move(value);
}
void LocalStore::SetInt(std::string_view key, int value) {
    Get().values[std::string(key)] = value;
}
void LocalStore::Delete(std::string_view key) {
    Get().values.erase(std::string(key));
}

bool LocalStore::Flush() {
    const State& state = Get();
    if (state.file.empty()) return true;
    std::string json = "{";
    for (const auto& [key, value] : state.values) {
        json += json.size() > 1 ? ",\n" : "\n";
        AppendJsonText(json, key);
        json += ": ";
        if (const std::string* text = std::get_if<std::string>(&value)) AppendJsonText(json, *text);
        if (const int* number = std::get_if<int>(&value)) json += std::to_string(*number);
    }
    return Files::Write(state.file, json + "\n}\n");
}

bool LocalStore::State::Read(const std::string& path) {
    const std::optional<std::string> text = Files::Read(path);
    if (!text) return false;
    try {
        const Json json = Json::Parse(*text, path.c_str());
        values.clear();
        for (const Json& value : json.items) {
            if (value.Is(Json::Kind::Text)) values[value.name] = value.text;
            if (value.Is(Json::Kind::Integer)) values[value.name] = int(value.integer);
        }
        return true;
    } catch (const FormatException& failure) {
        Log::Error("LocalStore", failure.Message());
        return false;
    }
}

void LocalStore::SetFile(std::string path) {
    State& state = Get();
    state.file = std::move(path);
    state.values.clear();
    if (!Files::Exists(state.file)) return;
    const std::string copy = state.file + ".copy";
    const std::string text = Files::Read(state.file).value_or("");
    if (state.Read(state.file)) {
        if (Files::Read(copy) != text) Files::Write(copy, text);
        return;
    }
    Files::Write(state.file + ".damaged", text);
    state.Read(copy);
}

}  // namespace game
