/*
 * Drives a PopupMenu with taps, keys and frames, and checks what it reports and where it stands.
 * The fixture adds three items, and the handlers write to a story string, so one comparison covers
 * both which of them ran and in what order. Other tests look at the children of the canvas, the
 * active rows or the menu's area in pixels.
 */
#include "ui/dialogs/popup_menu.h"

#include "engine/graphics/screen.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class PopupMenuTest : public UiTest {
protected:
    PopupMenuTest() {
        // Two items share a text, so a menu that went by text instead of identity would be found
        // out.
        for (const char* text : {"Buy", "Sell", "Sell"}) menu->AddItem(std::make_shared<PopupMenuItem>(text));
        menu->ShowHandler = [this] { story += "show "; };
        menu->HideHandler = [this] { story += "hide "; };
        menu->ActionHandler = [this](PopupMenuItemRef item) {
            for (size_t i = 0; i < menu->Items().size(); ++i) {
                if (menu->Items()[i] == item) story += std::to_string(i) + " ";
            }
        };
        // Hiding a menu that was never shown must not call HideHandler.
        menu->Hide();
        EXPECT_EQ(story, "");
    }
    // On the screen, in pixels.
    Rect Area() const {
        // Corner 0 is the lower left one and corner 2 the upper right one.
        const auto corners = RectPlacement::Of(*menu).WorldCorners();
        return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
    }
    bool HasArrow(const char* name) const { return menu->GetObject().FindDeep(name)->IsActive(); }
    std::vector<Ref<PopupItemView>> Rows() const {
        return menu->GetObject().FindAllInChildren<PopupItemView>();
    }

    const Ref<PopupMenu> menu = MakePart<PopupMenu>("PopupMenu");
    std::string story;
};

TEST_F(PopupMenuTest, ReportsTheChosenItemThenHidesThenSounds) {
    menu->Show({900, 500}, true);
    Step(20);
    const auto rows = Rows();
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_TRUE(rows[1]->SplitLine()->IsActive());
    EXPECT_FALSE(rows[2]->SplitLine()->IsActive());
    Tap(rows[2]);
    // The 2 is the index of the second "Sell", found by pointer.
    EXPECT_EQ(story, "show 2 hide ");
    EXPECT_EQ(ears.Take(), "Tab; ");
    EXPECT_FALSE(menu->IsVisible());
    // Already hidden, so the story must not gain a second "hide".
    menu->Hide();
    EXPECT_EQ(story, "show 2 hide ");
    EXPECT_EQ(menu->GetObject().Parent(), canvas);
    EXPECT_FALSE(canvas->FindChild("Blocker"));
}

TEST_F(PopupMenuTest, TheLineBelowTheLastShownRowIsCutOff) {
    // Row 1 is now the last one shown, but its line stays active, because hiding an item doesn't
    // update the lines.
    menu->SetItemVisible(menu->Items()[2], false);
    menu->Show({900, 500}, true);
    Step(20);
    const Ref<Object> line = Rows()[1]->SplitLine();
    EXPECT_TRUE(line->IsActive());
    const auto cut = RectPlacement::Of(*menu->GetObject().FindDeep("Items")).WorldCorners();
    // The line's upper edge must lie at or below the lower edge of "Items", hence outside the
    // visible part.
    EXPECT_LE(RectPlacement::Of(*line).WorldCorners()[2].y, cut[0].y + 0.01f);
}

TEST_F(PopupMenuTest, ATapElsewhereClosesItAndGoesNoFurther) {
    menu->Show({900, 500}, true);
    // Showing an open menu again runs ShowHandler once more but adds no second blocker, so a
    // single tap closes it.
    menu->Show({900, 600}, true);
    Step(2);
    // The last child is the menu itself, with the blocker right beneath it.
    EXPECT_EQ(canvas->Child(canvas->ChildCount() - 2)->Name(), "Blocker");
    TapAt({50, 50});
    EXPECT_EQ(story, "show show hide ");
    menu->Show({900, 500}, true);
    Step();
    PressKey(Key::Escape);
    EXPECT_EQ(story, "show show hide show hide ");
    // Closing without a choice makes no sound.
    EXPECT_EQ(ears.Take(), "");
}

TEST_F(PopupMenuTest, ADestroyedMenuTakesItsBlockerAlong) {
    menu->Show({900, 500}, true);
    Object::Destroy(Ref<Object>(&menu->GetObject()));
    Step(2);
    // Both were children of the canvas, so a blocker left behind would make this 1.
    EXPECT_EQ(canvas->ChildCount(), 0);
}

TEST_F(PopupMenuTest, StandsBesideThePointAndInsideTheScreen) {
    Screen::SetSize(1280, 720);
    Step();
    struct Case {
        Vector2 point;
        bool preferRight;
        bool isRight;
    };
    // At 1200 just 80 pixels remain on the right, so the menu goes left although right is
    // preferred; at 100 it goes right for want of room on the left. The points at 715 and 5 are
    // near the upper and lower edges, where the menu can't be centred.
    for (const Case& each :
         {Case{{300, 360}, true, true}, Case{{1200, 360}, true, false}, Case{{900, 360}, false, false},
          Case{{100, 360}, false, true}, Case{{300, 715}, true, true}, Case{{1200, 5}, false, false}}) {
        menu->Show(each.point, each.preferRight);
        Step(20);
        const Rect area = Area();
        EXPECT_EQ(HasArrow("LeftArrow"), each.isRight);
        EXPECT_EQ(HasArrow("RightArrow"), !each.isRight);
        const float arrow = 28 * 2 / 3.0f;
        if (each.isRight) {
            // The gap is about 18.7 pixels, so for a point at 300 the menu begins near 318.7.
            EXPECT_NEAR(area.x, each.point.x + arrow, 0.5f);
        } else {
            EXPECT_NEAR(area.Right(), each.point.x - arrow, 0.5f);
        }
        EXPECT_GE(area.y, -0.5f);
        EXPECT_LE(area.Top(), 720.5f);
        const Ref<Object> shown = menu->GetObject().FindDeep(each.isRight ? "LeftArrow" : "RightArrow");
        // Holds at 715 and 5 too, where the menu is shifted but its arrow must not be.
        EXPECT_NEAR(shown->Position().y, each.point.y, 0.5f);
    }
}

TEST_F(PopupMenuTest, ItsPlaceFitsTheItemsThatItShows) {
    Screen::SetSize(1280, 720);
    menu->SetItemVisible(menu->Items()[1], false);
    menu->SetItemVisible(menu->Items()[2], false);
    menu->Show({300, 10}, true);
    Step();
    // The menu grows while open, without another Show(), so it is the late frame that has to place
    // it again.
    for (const PopupMenuItemRef& item : menu->Items()) menu->SetItemVisible(item, true);
    Step();
    EXPECT_GE(Area().y, -0.5f);
    // Phones have something of their own along that edge.
    Screen::SetSafeArea({0, 0.05f, 1, 0.95f});
    menu->Show({300, 60}, true);
    Step();
    // The safe area begins at 0.05 * 720 = 36 pixels, less half a pixel of tolerance.
    EXPECT_GE(Area().y, 35.5f);
    // Set through a static call, so it is put back for the tests that follow.
    Screen::SetSafeArea({0, 0, 1, 1});
}

TEST_F(PopupMenuTest, ItemsAreShownAndHiddenByIdentity) {
    menu->Show({900, 500}, true);
    // Needs no Step() first, as Show() rebuilds the layout itself.
    const float height = Area().height;
    menu->SetItemVisible(menu->Items()[1], false);
    Step(20);
    EXPECT_EQ(Rows().size(), 2u);
    EXPECT_LT(Area().height, height);
    // Has the text of an added item but is another object, so it counts as unknown.
    EXPECT_THROW(menu->SetItemVisible(std::make_shared<PopupMenuItem>("Buy"), false),
                 ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace game
