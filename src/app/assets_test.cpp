#include "engine/assets/assets.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <set>
#include <sstream>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// The warnings and errors. Content may be written before its classes: these are named, and don't count as
// mistakes yet.
std::string MistakesIn(const std::string& lines) {
    std::istringstream stream(lines);
    std::string rest;
    std::set<std::string> awaited;
    for (std::string line; std::getline(stream, line);) {
        constexpr std::string_view problem = ": there is no such class";
        if (line.ends_with(problem)) {
            const size_t end = line.size() - problem.size();
            awaited.insert(line.substr(line.rfind(' ', end) + 1, end - line.rfind(' ', end) - 1));
        } else if (!line.starts_with("info ")) {
            rest += line + "\n";
        }
    }
    for (const std::string& name : awaited) std::printf("Content waits for the class %s\n", name.c_str());
    return rest;
}

// Every file below assets/ is read without a complaint: no unknown class or field, no missing reference.
TEST(AssetFiles, HaveNoMistakes) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    EXPECT_GT(Assets::LoadAll<Asset>("").size() + Assets::LoadAll<Object>("").size(), 100u);

    // Whatever templates refer to each other, nobody uses them.
    Assets::UnloadUnused();
    EXPECT_EQ(Assets::Loaded<Object>().size(), 0u);

    // Where nothing wakes up.
    Scenes::SetActive(Scenes::Templates());
    int scenes = 0;
    for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() + "/Scenes")) {
        EXPECT_TRUE(Assets::ReadScene(file.path().stem().string()));
        ++scenes;
    }
    EXPECT_GT(scenes, 0);
    EXPECT_EQ(MistakesIn(log.Text()), "");
}

}  // namespace
}  // namespace game
