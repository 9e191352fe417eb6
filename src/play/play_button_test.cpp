#include "play/play_button.h"

#include "engine/assets/generated_template.h"
#include "play/game_mode_dialog.h"
#include "play/game_mode_select_controller.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class PlayButtonTest : public UiTest {
protected:
    PlayButtonTest() {
        ServerRegistry::SetServers({region});
        Scenes::LoadAdditive("GameModeSelect");
        Step();
        modes = Scenes::FindComponents<GameModeSelectController>().at(0);
        modes->GetObject().SetParent(canvas);
        modes->Init();
    }
    void Press(const char* name) {
        Tap(*Object::FindByName(name));
        Step(30);
    }
    // The levels that are offered; those that are ticked in capitals.
    std::string Levels() {
        std::string all;
        for (const auto& row : canvas->FindAllInChildren<LevelSelectItemView>()) {
            const std::string name = row->GetObject().FindDeep("Name")->Find<Text>()->GetText();
            all += row->GetObject().FindDeep("Mark")->IsActiveSelf() ? "[" + name + "] " : name + " ";
        }
        return all;
    }
    static std::string Describe(const std::optional<PlayOptions>& options) {
        if (!options) return "none";
        std::string all = options->GameMode;
        for (const std::string& level : options->Levels) all += " " + level;
        return all;
    }

    const ServerRegistry::Server region =
        std::make_shared<PhotonServer>("fra", "F", "a.invalid", "a.invalid");
    Ref<GameModeSelectController> modes;
};

TEST_F(PlayButtonTest, ModesAreChosenAndLevelsWhereTheyAreOpen) {
    std::string choices;
    const auto note = [&](std::optional<PlayOptions> choice) { choices += Describe(choice) + ", "; };
    modes->Open("Go", OrvexLobbyType::Private, PlayOptions{"Defuse", {"Glacier", "Harbour"}}, note);
    Step(30);
    EXPECT_EQ(Levels(), "[Glacier] [Harbour] Sandstone ");
    Press("Level");
    Press("Confirm");
    EXPECT_FALSE(modes->IsOpen());

    // Lone players choose levels of the ranked mode only, and another mode drops them.
    modes->Open("Go", note);
    Step(30);
    Press("Confirm");
    EXPECT_TRUE(modes->IsOpen());
    Press("Ranked");
    Press("Level");
    EXPECT_EQ(Levels(), "[Glacier] Harbour Sandstone ");
    Press("DeathMatch");
    EXPECT_EQ(Levels(), "");
    Press("Confirm");

    modes->Open("Go", note);
    Step(30);
    Press("Close");
    EXPECT_EQ(choices, "Defuse Harbour, DeathMatch, none, ");
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(PlayButtonTest, TheDialogOffersTheSame) {
    const Ref<GameModeDialog> dialog = GeneratedTemplate::Make<GameModeDialog>(canvas);
    std::string choices;
    dialog->SelectHandler = [&](const std::string& mode, const std::vector<std::string>& levels) {
        choices += Describe(PlayOptions{mode, levels}) + ", ";
    };
    dialog->CancelHandler = [&] { choices += "cancelled, "; };
    const auto press = [&](const char* name) {
        dialog->GetObject().FindDeep(name)->Find<Button>()->Clicked();
    };
    dialog->Show("RankedGame", {"Harbour"});
    press("PlayButton");
    EXPECT_FALSE(dialog->IsVisible());
    dialog->Show("", {});
    EXPECT_FALSE(dialog->GetObject().FindDeep("PlayButton")->Find<Button>()->IsInteractable());
    press("CloseButton");
    EXPECT_FALSE(dialog->IsVisible());
    EXPECT_EQ(choices, "RankedGame Harbour, cancelled, ");
}

TEST_F(PlayButtonTest, SearchesForWhatWasChosenUntilItIsCancelled) {
    const Ref<Object> made = Assets::Load<Object>("UI/PlayButton")->Clone(canvas);
    made->SetName("Play");
    made->SetAsFirstSibling();
    const Ref<SoloPlayButton> button = made->Find<SoloPlayButton>();
    std::string story;
    bool failsAtOnce = false;
    button->Init();
    button->PlayStateChanged = [&](bool searching) { story += searching ? "search " : "idle "; };
    button->PlayOptionsHandler = [&](PlayButton::Options options) { story += Describe(options) + " "; };
    button->PlayHandler = [&](PlayButton::Server server, PlayButton::Options options) {
        story += "find " + Describe(options) + " in " + server->Location + " ";
        button->CancelHandler = [&] { story += "cancel "; };
        if (failsAtOnce) button->Canceled(false);
    };
    button->SetRegion(region);
    button->Show();
    Step(5);

    Press("PlayButton");
    Press("DeathMatch");
    Press("Confirm");
    EXPECT_EQ(story, "DeathMatch find DeathMatch in fra search ");
    EXPECT_TRUE(button->IsPlayState());
    Press("PlayButton");
    button->Canceled(false);
    Press("PlayButton");
    failsAtOnce = true;
    story.clear();
    Press("Confirm");
    // Nobody is told of a search that has failed already.
    EXPECT_EQ(story, "DeathMatch find DeathMatch in fra idle ");
    EXPECT_FALSE(button->IsPlayState());
    EXPECT_FALSE(button->GetRegionLabel()->IsVisible());
}

}  // namespace
}  // namespace game
