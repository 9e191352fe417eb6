#pragma once

#include "menu/profile/level_view.h"
#include "menu/profile/rank_view.h"
#include "ui/avatar_image.h"

namespace game {

// The card of a player: who they are, and how far they have come. The signed-in player changes avatar and
// name by tapping them.
class ProfileView : public View {
public:
    Action<> NameChangeHandler;
    Action<> AvatarChangeEvent;
    Action<> GetVeteranMedalEvent;

    void SetPlayer(const std::shared_ptr<OrvexPlayer>& player, const OrvexPlayerStats& stats,
                   bool isLocalPlayer);
    bool IsLocalPlayer() const { return isLocal; }

    // RequiredComponentException when avatar or name has no button.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowBadge();

    Ref<AvatarImage> _avatarImage;
    Ref<MaskedAvatarImage> _maskedAvatarImage;
    Ref<Text> _idText;
    Ref<Text> _nameText;
    Ref<Image> _badgeImage;
    Ref<LevelView> _levelView;
    Ref<RankView> _rankView;

    bool isLocal = false;
};

}  // namespace game
