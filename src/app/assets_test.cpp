#include "engine/assets/assets.h"
#include "engine/assets/template_reader.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

std::string MistakesIn(const std::string& lines) {
    std::istringstream stream(lines);
    std::string mistakes;
    for (std::string line; std::getline(stream, line);) {
        if (!line.starts_with("info ")) mistakes += line + "\n";
    }
    return mistakes;
}

// Every file below assets/ is read without a complaint: no unknown class or field, no missing reference.
TEST(AssetFiles, HaveNoMistakes) {
    TemplateReader::knowsAllClasses = true;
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
