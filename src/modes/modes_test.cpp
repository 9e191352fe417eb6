/*
 * Checks the level lookups and the texts of game modes against the resources that ship with the
 * game, and the validity rules against a level made in memory. Every test gets a fixture of its
 * own with a client and a captured log. The log matters as much as the results, because a list
 * leaves out an invalid level without any other sign.
 */
#include <gtest/gtest.h>

#include "core/assets/resource_loader.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/fields.h"
#include "modes/game_mode.h"
#include "modes/level_definitions.h"

namespace game {
namespace {

class ModesTest : public testing::Test {
protected:
    Client client;
    // Members are destroyed in reverse order, so the scope ends while its client still exists.
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(ModesTest, TheShippedLevelCanBePlayed) {
    const Ref<LevelDefinition> level = LevelDefinitions::GetRandomLevel(GameModeNames::Defuse);
    EXPECT_EQ(LevelDefinitions::GetLevel(level->Name()), level);
    // Two names go in and one level comes out, as "None" belongs to no level.
    EXPECT_EQ(LevelDefinitions::GetLevels(std::vector<std::string>{"None", level->Name()}).size(), 1u);
    // The case differs from the mode's name, so it counts as a mode without levels.
    EXPECT_TRUE(LevelDefinitions::GetLevels("defuse").empty());
    EXPECT_THROW(LevelDefinitions::GetRandomLevel("defuse"), InvalidOperationException);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(ModesTest, NamesFromOutsideLeadNowhereElse) {
    // These include the folder itself, ways out of it, a detour that would lead back to where it
    // began, and a name with a line break at its end.
    for (const char* name :
         {"", "..", "../Settings/SoundSettings", "/etc/passwd", "Sandstone/../Sandstone", "Sandstone\n"}) {
        EXPECT_THROW(LevelDefinitions::GetLevel(name), ResourceNotFoundException) << name;
        EXPECT_THROW(GameModeUtils::Load(name), ResourceNotFoundException) << name;
    }
}

TEST_F(ModesTest, AnIncompleteLevelIsRefusedWithItsFirstReason) {
    // Fills in one field after the other, as they are listed.
    class Filler : public FieldVisitor {
    public:
        explicit Filler(std::string wanted) : wanted(std::move(wanted)) {}

    private:
        void Visit(const char* name, std::string& field) override {
            // An entry of a list has no name of its own and is always filled. A named string is
            // filled only when it is the wanted one.
            if (!name || wanted == name) field = "x";
        }
        // Other records aren't entered, so filling one side's characters leaves the other side
        // empty.
        bool BeginRecord(const char* name) override { return wanted == name; }
        // Gives a list one entry, which is enough for the skins not to be empty.
        size_t BeginList(const char*, size_t) override { return 1; }
        std::string wanted;
    };
    LevelDefinition level;
    level.SetName("Half");
    // The level starts empty. Each round expects the next reason and then fills that field: after
    // "_sceneName" the complaint moves on to CtCharacters, then to TrCharacters, and after the
    // third round nothing is missing. The pairs must therefore stand in the order in which IsValid
    // checks.
    for (const auto& [reason, missing] : {std::pair{"SceneName", "_sceneName"},
                                          {"CtCharacters", "_ctCharacters"},
                                          {"TrCharacters", "_trCharacters"}}) {
        log.Clear();
        EXPECT_FALSE(LevelDefinitions::IsValid(level));
        EXPECT_EQ(log.Count(std::string("Invalid Half, ") + reason + " is empty"), 1);
        Filler filler(missing);
        level.VisitFields(filler);
    }
    EXPECT_TRUE(LevelDefinitions::IsValid(level));
}

TEST_F(ModesTest, AModeWithoutTranslationIsCalledByItsName) {
    const Ref<GameMode> mode = MakeRef<GameMode>();
    mode->SetName("Defuse");
    mode->OnLoad();
    EXPECT_EQ(mode->LocalizedName, "Bomb defuse");
    EXPECT_NE(mode->LocalizedDescription, "");
    // The same object is loaded again, so the texts of the first name must be replaced and not
    // just left standing.
    mode->SetName("Unheard");
    mode->OnLoad();
    EXPECT_EQ(mode->LocalizedName, "Unheard");
    EXPECT_EQ(mode->LocalizedDescription, "");
}

}  // namespace
}  // namespace game
