#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/task.h"
#include "menu/profile/avatar_select_dialog.h"
#include "menu/profile/player_name_change_dialog.h"
#include "menu/profile/profile_view.h"

namespace game {

// The signed-in player's card with what it offers: another name, another avatar, the veteran medal.
class ShortProfileController : public Component {
public:
    // Shows a player. ArgumentNullException for either.
    void SetPlayer(std::shared_ptr<OrvexPlayer> player, std::shared_ptr<OrvexPlayerStats> stats);

    // Changes the player's name. An empty one changes nothing. This and SetAvatarAsync tell the player what
    // has failed, and show the card anew.
    Task<> SetNameAsync(std::string newName);
    // Changes the player's avatar, a JPEG file. ArgumentNullException when it is empty.
    Task<> SetAvatarAsync(std::vector<uint8_t> avatar);
    Task<> GetVeteranMedalAsync();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnNameTapped();
    void OnAvatarTapped();
    void Refresh() { SetPlayer(player, stats); }

    Ref<ProfileView> _profileView;
    Ref<PlayerNameChangeDialog> _nameChangeDialog;
    Ref<AvatarSelectDialog> _avatarSelectDialog;

    std::shared_ptr<OrvexPlayer> player;
    std::shared_ptr<OrvexPlayerStats> stats;
};

}  // namespace game
