/*
 * Checks, with simulated taps and keys, which ways of leaving the name field confirm the name.
 */
#include "menu/profile/player_name_change_dialog.h"

#include "ui/ui_test.h"

namespace game {
namespace {

TEST_F(UiTest, EnterConfirmsANewNameAndATapElsewhereDoesNot) {
    const auto dialog =
        Assets::Load<Object>("UI/PlayerNameDialog")->Clone(canvas)->Find<PlayerNameChangeDialog>();
    std::string confirmed;
    dialog->ActionHandler = [&] { confirmed += dialog->Name(); };
    dialog->Show();
    dialog->SetName("Ann");
    Step(20);
    const Ref<InputField> field = dialog->GetObject().FindInChildren<InputField>();
    Tap(field);
    TypeText("Bob");
    TapAt({5, 5});
    EXPECT_FALSE(field->IsEditing());
    EXPECT_EQ(confirmed, "");
    Tap(field);
    TypeText("Eve");
    PressKey(Key::Return);
    // The handler appends, so a confirmation by the tap elsewhere would show as "BobEve". Typing
    // replaces the old name because the field selects everything.
    EXPECT_EQ(confirmed, "Eve");
    EXPECT_FALSE(dialog->IsVisible());
}

}  // namespace
}  // namespace game
