#include "ui/toast.h"

#include "ui/ui_test.h"

namespace game {
namespace {

TEST_F(UiTest, AToastGoesByItselfAlsoWhenAScreenHasCoveredIt) {
    const auto isShown = [&] { return canvas->FindChild("Toast")->IsActiveSelf(); };
    Toast::Tell("You got 5 coins");
    Step(150);
    // The second one has its whole time.
    Toast::Tell("You got 10 coins");
    Step(150);
    EXPECT_TRUE(isShown());
    Step(50);
    EXPECT_FALSE(isShown());

    // The player inspects what they got, which switches the menu off meanwhile.
    Toast::Tell("You got a knife");
    Step();
    canvas->SetActive(false);
    Step(10);
    canvas->SetActive(true);
    Step(200);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

}  // namespace
}  // namespace game
