/*
 * Tests both ways to choose a region, the screen with a handler and the dialog that is awaited,
 * and the colours of the ping limits. The fixture replaces the regions by two with unreachable
 * addresses, so the rows keep "-" as their ping. Tests press the rows' real buttons and then step
 * the loop, because storing and hiding go on in routines after the click.
 */
#include "net/regions/region_select_controller.h"
#include "net/regions/region_select_dialog.h"
#include "settings/game_settings_manager.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class RegionSelectTest : public UiTest {
protected:
    RegionSelectTest() {
        // Names that lead nowhere, so that nothing is measured.
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("fra", "F", "a.invalid", "a.invalid"),
                                    std::make_shared<PhotonServer>("xxx", "Mars", "b.invalid", "b.invalid")});
    }

    template <class T>
    Ref<T> MakeScreen(const char* name) {
        // Cloning under the canvas lets Rows and Press find the screen's rows among the canvas's
        // children.
        const Ref<Object> made = Assets::Load<Object>(std::string("UI/") + name)->Clone(canvas);
        return made->Find<T>();
    }
    // The regions that are seen, as "name ping".
    std::string Rows() {
        std::string all;
        for (const auto& row : canvas->FindAllInChildren<RegionSelectRow>())
            all += row->RegionNameText()->GetText() + " " + row->PingText()->GetText() + ", ";
        return all;
    }
    // The index counts the rows found under the canvas: 0 is "fra", 1 is "xxx".
    void Press(int row) {
        canvas->FindAllInChildren<RegionSelectRow>()[row]->Find<Button>()->Clicked();
        Step(5);
    }
    std::string Saved() { return GameSettingsManager::Instance()->Settings()->Region; }
};

TEST_F(RegionSelectTest, TheScreenReportsWhatWasChosenAndStoresItFirst) {
    const Ref<RegionSelectController> screen = MakeScreen<RegionSelectController>("RegionSelectController");
    screen->Init();
    std::string choices;
    const auto report = [&](ServerRegistry::Server server) {
        // Saved is read inside the handler, so the word "saved" proves that the region was stored
        // before the report, not merely by the end.
        choices += (server ? server->Location : "none") + (Saved().empty() ? " " : " saved ");
    };
    screen->Open(report, false);
    Step(30);
    // "fra" is a known code and reads "Europe" instead of its own name "F"; "xxx" is unknown and
    // keeps "Mars".
    EXPECT_EQ(Rows(), "Europe -, Mars -, ");
    Press(1);
    EXPECT_FALSE(screen->IsOpen());

    screen->Open(report, false);
    screen->GetCloseButton()->CloseHandler();
    EXPECT_FALSE(screen->IsOpen());

    screen->Open(report, true);
    Press(0);
    EXPECT_FALSE(screen->IsOpen());
    EXPECT_EQ(choices, "xxx none fra saved ");
    EXPECT_EQ(Saved(), "fra");
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(RegionSelectTest, TheDialogEndsWithTheChoice) {
    const Ref<RegionSelectDialog> dialog = MakeScreen<RegionSelectDialog>("RegionSelectDialog");
    const Ref<Component> host = Object::MakeWith<Component>("host");
    // Made after the dialog, this sibling lies above it until ShowAndWait moves the dialog to the
    // end.
    Object::Make("above", canvas);
    dialog->SaveSelection = true;
    EXPECT_THROW(dialog->Show(), NotImplementedException);

    host->StartRoutine(dialog->ShowAndWait());
    Step(30);
    EXPECT_EQ(Rows(), "Europe -, Mars -, ");
    EXPECT_EQ(dialog->GetObject().SiblingIndex(), canvas->ChildCount() - 1);
    Press(1);
    EXPECT_FALSE(dialog->IsVisible());
    EXPECT_EQ(dialog->Server()->Location, "xxx");
    EXPECT_EQ(Saved(), "xxx");

    host->StartRoutine(dialog->ShowAndWait());
    Step();
    canvas->FindInChildren<CloseButton>()->CloseHandler();
    Step(5);
    EXPECT_FALSE(dialog->IsVisible());
    // The first round left "xxx" as the choice; closing has to end with none rather than with that
    // old value.
    EXPECT_EQ(dialog->Server(), nullptr);
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(RegionSelectTest, SlowerAnswersHaveOtherColours) {
    RegionRows rows;
    // Green, yellow, red are 0, 1, 2.
    class Colours : public FieldVisitor {
        // Each colour gets its place in the visiting order as its red part, so the test can tell
        // which one GetPingColor took without knowing the real colours.
        void Visit(const char* name, Colour& field) override { field = {float(next++), 0, 0, 1}; }
        int next = 0;
    } colours;
    rows.VisitFields(colours);
    // Both sides of each limit are tried: 129 is still the first colour and 130 the second, 249
    // the second and 250 the third.
    for (const auto& [milliseconds, colour] : {std::pair{0, 0}, {129, 0}, {130, 1}, {249, 1}, {250, 2}})
        EXPECT_EQ(rows.GetPingColor(milliseconds).r, colour) << milliseconds;
}

}  // namespace
}  // namespace game
