#pragma once

#include "options/game_fields.h"
#include "options/settings_tab_controller.h"

namespace game {

// The game settings: the region, what is seen and done in matches, the account, and the ways to the game's
// pages.
class GameSettingsController : public SettingsTabController<GameSettingsController> {
public:
    // The player's session. The menu gives it; in a match nobody signs out.
    struct Session {
        std::function<std::string()> AccountName;
        std::function<Task<>()> SignOut;
    };
    void SetSession(Session newSession) { session = std::move(newSession); }

    void Init() override;
    void ResetDefaults() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    Routine ApplyInternal() override;
    bool IsStored() const override;

private:
    void OnSignOutClicked();
    static void OpenVk();
    static void OpenFacebook();
    static void OpenTwitter();
    static void OpenDiscord();
    static void OpenPrivacyPolicy();

    Ref<RegionSelectField> _regionField;
    Ref<Toggle> _fpsCounterToggle;
    Ref<FieldOfViewTypeField> _fieldOfViewType;
    Ref<Toggle> _switchWeaponOnPickupToggle;
    Ref<SignOutButton> _signOutButton;
    Ref<Button> _vkButton;
    Ref<Button> _facebookButton;
    Ref<Button> _twitterButton;
    Ref<Button> _discordButton;
    Ref<Button> _privacyPolicyButton;

    Session session;
};

}  // namespace game
