/*
 * Runs the loader on a temporary folder of small settings files and checks log lines, messages and
 * exceptions. The fixture writes one file before each test and removes the folder afterwards.
 */
#include "core/assets/resource_loader.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"

namespace game {
namespace {

class RadarSettings : public Asset {
public:
    // The default differs from the 25 in the file, so a value of 25 proves that the file was read.
    float _range = 10;
    void VisitFields(FieldVisitor& visit) override { visit(FIELD(_range)); }
};
REGISTER_CLASS(RadarSettings);

class ResourceLoaderTest : public testing::Test {
protected:
    ResourceLoaderTest() {
        Assets::SetFolder(folder);
        Write("Settings/Radar");
    }
    ~ResourceLoaderTest() override { std::filesystem::remove_all(folder); }
    // Takes a path as the loader does, without an ending: "Settings/Radar" becomes
    // Settings/Radar.json in the test's folder.
    void Write(const std::string& path) {
        const std::string file = folder + "/" + path + ".json";
        Files::CreateFolder(std::filesystem::path(file).parent_path());
        Files::Write(file, R"({"RadarSettings": {"_range": 25}})");
    }
    // Gives the message of a ResourceNotFoundException, or an empty text when nothing is thrown.
    // Other exceptions pass through and fail the test.
    template <class F>
    std::string MessageOf(F&& load) {
        try {
            load();
        } catch (const ResourceNotFoundException& failure) {
            return failure.Message();
        }
        return "";
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    const std::string folder = std::filesystem::temp_directory_path() / "resource_loader_test";
};

TEST_F(ResourceLoaderTest, MissingAssetsAreNamed) {
    EXPECT_EQ(ResourceLoader::Load<RadarSettings>("Settings/Radar")->_range, 25);
    EXPECT_EQ(log.Text(),
              "info [ResourceLoader] Loading resource Settings/Radar\n"
              "info [ResourceLoader] Resource Settings/Radar successfully loaded\n");
    EXPECT_EQ(MessageOf([] { ResourceLoader::Load<RadarSettings>("Settings/Sonar"); }),
              "Resource Settings/Sonar not found");
    // Load throws before its closing line, so the log has none for the missing asset.
    EXPECT_EQ(log.Count("Sonar successfully"), 0);
    EXPECT_FALSE(ResourceLoader::TryLoad<RadarSettings>("Settings/Sonar"));
    // TryLoad writes the closing line whether or not it found anything.
    EXPECT_EQ(log.Count("Sonar successfully"), 1);
    // The braces make a view without data, which Begin refuses before any search.
    EXPECT_THROW(ResourceLoader::TryLoad<RadarSettings>({}), ArgumentNullException);
    EXPECT_THROW(ResourceLoader::Unload(nullptr), ArgumentNullException);
    // The same null that Unload refuses is passed over here.
    ResourceLoader::UnloadIfNotNull(nullptr);
}

TEST_F(ResourceLoaderTest, SettingsAreFoundByTheirClassAlone) {
    EXPECT_EQ(ResourceLoader::LoadSettings<RadarSettings>()->_range, 25);
    // With a second asset of the class in the folder the choice is no longer clear, and
    // LoadSettings reports that as not found too.
    Write("Settings/Second");
    Assets::SetFolder(folder);
    EXPECT_EQ(MessageOf([] { ResourceLoader::LoadSettings<RadarSettings>(); }),
              "Resource Settings with type " + FullTypeName<RadarSettings>() + " not found");
}

}  // namespace
}  // namespace game
