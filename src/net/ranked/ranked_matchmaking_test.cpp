#include "engine/assets/generated_template.h"
#include "net/ranked/ranked_matchmaking_manager.h"
#include "net/ranked/ranked_matchmaking_view.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class RankedMatchmakingTest : public UiTest {};

TEST_F(RankedMatchmakingTest, AFailureOnlyStandsInTheLog) {
    GeneratedTemplate::Make<RankedMatchmakingView>(canvas);
    Step();
    // Its map isn't there.
    canvas->FindDeep("SearchButton")->Find<Button>()->Clicked();
    Step();
    EXPECT_EQ(log.Count("[RankedMatchmakingManager] Trying to connect"), 1);
    EXPECT_EQ(log.Count("[RankedMatchmakingManager] Room create failed : ResourceNotFoundException"), 1)
        << log.Text();
    // This program has no matches, and the mode's file says so.
    EXPECT_EQ(log.Count("error"), log.Count("error [Assets]")) << log.Text();
}

}  // namespace
}  // namespace game
