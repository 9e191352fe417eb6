#include "match/seasonal/event_score_up_view.h"

#include "core/assets/resource_loader.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/rect_placement.h"
#include "engine/widgets/text.h"
#include "profile/event_test.h"

namespace game {
namespace {

class EventScoreUpTest : public EventTest {
protected:
    // With a score of the player's own, steps at 300, 700 and so on, and after so many seconds.
    std::string Show(int score, int earned, float seconds) {
        SetScore(score);
        const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
        view = ResourceLoader::Load<Object>("UI/Match/EventScoreUp")
                   ->Clone(Ref<Object>(&canvas->GetObject()))
                   ->Find<EventScoreUpView>();
        view->Show(earned);
        for (int i = 0; i < int(seconds * 60); ++i) Loop::Step(1.0f / 60);
        const float whole = RectPlacement::Of(*Find("Bar")).Width();
        const auto share = [&](const char* bar) {
            return std::to_string(std::lround(RectPlacement::Of(*Find(bar)).Width() / whole * 100)) + "% ";
        };
        return share("Current") + share("Earned") + Find("Score")->Find<Text>()->GetText();
    }
    Ref<Object> Find(const char* name) { return view->GetObject().FindDeep(name); }

    Ref<EventScoreUpView> view;
};

TEST_F(EventScoreUpTest, RunsIntoTheNextStepAfterAPause) {
    Start(49);
    EXPECT_EQ(Show(500, 100, 0.8f), "50% 0% 500 | 700");
    EXPECT_EQ(Find("Description")->Find<Text>()->GetText(), "100 (Earned score)");
    // It stays as it was in the frame before the end.
    EXPECT_EQ(Show(500, 100, 3), "50% 24% 597 | 700");
    // The bar ends with its step; the number doesn't.
    EXPECT_EQ(Show(500, 300, 4), "50% 50% 797 | 700");
    const int last = EventProfileManager::Instance()->GetEventCompeteScore();
    EXPECT_EQ(Show(last + 5, 300, 4), "100% 0% " + std::to_string(last + 5) + " | " + std::to_string(last));

    view->Show("No connection");
    EXPECT_EQ(Find("Status")->Find<Text>()->GetText(), "No connection");
    for (const char* hidden : {"Current", "Earned", "Score", "Description"})
        EXPECT_FALSE(Find(hidden)->IsActive()) << hidden;
}

}  // namespace
}  // namespace game
