/*
 * Taps through the sample's prefab to check that the search and the rest of the screen are never
 * shown together, that a member's search ends by itself and an owner's by the cancel button.
 */
#include "social/lobby/lobby_search_sample.h"

#include "ui/ui_test.h"

namespace game {
namespace {

class LobbySearchSampleTest : public UiTest {
protected:
    Ref<Object> Part(const char* name) { return canvas->FindDeep(name); }
    void Press(const char* name) {
        Tap(*Part(name));
        Step();
    }
};

TEST_F(LobbySearchSampleTest, OnlyTheOwnerCancelsTheSearchThatTakesThePlaceOfTheRest) {
    Assets::Load<Object>("UI/Samples/LobbySearch")->Clone(canvas);
    Step();
    const auto isSearching = [&] {
        EXPECT_NE(Part("Searching")->IsActive(), Part("Level")->IsActive());
        EXPECT_EQ(Part("Level")->IsActive(), Part("Buttons")->IsActive());
        return Part("Searching")->IsActive();
    };
    Press("Play");
    EXPECT_TRUE(isSearching());
    EXPECT_FALSE(Part("Cancel")->IsActive());
    // Long enough for the member's wait of five seconds to run out.
    Step(400);
    EXPECT_FALSE(isSearching());
    Press("Owner");
    Press("Play");
    EXPECT_TRUE(isSearching());
    Press("Cancel");
    EXPECT_FALSE(isSearching());

    std::string levels;
    for (int i = 0; i < 5; ++i) {
        // Read before the press, since OnCreate has already shown the first level. Five reads
        // cover three levels and both modes.
        levels += Part("Name")->Find<Text>()->GetText() + (Part("Picture")->IsActive() ? ", " : " (any), ");
        Press("NextLevel");
    }
    EXPECT_EQ(levels, "Glacier, Harbour, Sandstone, All maps (any), All maps (any), ");
    EXPECT_EQ(log.Count("warning") + log.Count("error"), 0) << log.Text();
}

}  // namespace
}  // namespace game
