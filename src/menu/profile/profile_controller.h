/*
 * Declares the profile tab, which fills its two views from the services when it opens and hides
 * them when it closes.
 */
#pragma once

#include "menu/profile/player_stats_view.h"
#include "menu/profile/short_profile_controller.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The signed-in player and what they have done.
class ProfileController : public TabController<ProfileController> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void OnMedalsClick();

    // Set through VisitFields; the methods use them without a test.
    Ref<ShortProfileController> _shortProfileController;
    Ref<Profile::PlayerStatsView> _playerStatsView;
    Ref<Button> _medalsButton;
};

}  // namespace game
