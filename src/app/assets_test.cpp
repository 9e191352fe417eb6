#include "engine/assets/assets.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// Classes that content was written for before them. Others that are missing are spelling mistakes.
constexpr const char* awaited[] = {"WeaponAnimationParameters", "SpawnZone", "WeaponBuyZone", "BombSite"};

std::string WithoutAwaited(const std::string& lines) {
    std::istringstream stream(lines);
    std::string rest;
    for (std::string line; std::getline(stream, line);) {
        const bool waits = std::any_of(std::begin(awaited), std::end(awaited), [&](const char* name) {
            return !ClassInfo::Find(name) && line.ends_with(std::string(name) + ": there is no such class");
        });
        if (!waits) rest += line + "\n";
    }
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
    EXPECT_EQ(WithoutAwaited(log.Text()), "");
}

}  // namespace
}  // namespace game
