#include "engine/assets/localization.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/text/culture.h"
#include "engine/text/json.h"

namespace game {

using Texts = std::map<std::string, std::string, std::less<>>;

static const std::string fallback = "en";

struct Localization::State {
    std::string language;
    // By language; read once.
    std::map<std::string, Texts> texts;

    const Texts& Load(const std::string& name) {
        const auto [entry, isNew] = texts.try_emplace(name);
        if (!isNew) return entry->second;
        const std::string file = "Texts/" + name + ".json";
        try {
            const Json json =
                Json::Parse(Files::Read(Assets::Folder() + "/" + file).value_or("{}"), file.c_str());
            for (const Json& category : json.items) {
                for (const Json& term : category.items) {
                    if (!term.Is(Json::Kind::Text))
                        throw FormatException(term.Place() + ": " + term.name + ": must be a text");
                    entry->second[category.name + "/" + term.name] = term.text;
                }
            }
        } catch (const FormatException& failure) {
            Log::Error("Localization", failure.Message());
        }
        return entry->second;
    }
};

Localization::State& Localization::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

std::optional<std::string> Localization::Find(std::string_view term) {
    for (const std::string* language : {&Language(), &fallback}) {
        const Texts& texts = Get().Load(*language);
        const auto found = texts.find(term);
        if (found != texts.end()) return found->second;
    }
    return std::nullopt;
}

const std::string& Localization::Language() {
    State& state = Get();
    if (state.language.empty()) {
        const std::vector<std::string> all = Languages();
        const std::string wanted(Culture::Current().Language());
        state.language = std::find(all.begin(), all.end(), wanted) != all.end() ? wanted : fallback;
    }
    return state.language;
}

void Localization::SetLanguage(const std::string& language) {
    const std::vector<std::string> all = Languages();
    if (std::find(all.begin(), all.end(), language) == all.end()) {
        return Log::Error("Localization", "There is no language " + language);
    }
    Get().language = language;
}

std::vector<std::string> Localization::Languages() {
    std::vector<std::string> all;
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() + "/Texts", error)) {
        if (file.path().extension() == ".json") all.push_back(file.path().stem().string());
    }
    std::sort(all.begin(), all.end());
    return all;
}

}  // namespace game
