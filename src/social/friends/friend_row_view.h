#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "social/actions/friend_action_button.h"
#include "ui/avatar_image.h"

namespace game {

// A player in a list: who they are, what they are doing, and what can be done with them.
class FriendRowView : public View {
public:
    virtual void SetFriend(const std::shared_ptr<OrvexFriend>& player);
    void SetSelected(bool selected) {
        _backgroundImage->SetColour(selected ? _selectedColor : _unselectedColor);
    }
    void SetListener(const Ref<FriendActionListener>& listener);

    void OnCreate() override { SetSelected(false); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _uidText;
    Ref<Text> _nameText;
    Ref<AvatarImage> _avatarImage;
    Ref<Image> _avatarStatusImage;
    Ref<Text> _statusText;
    Ref<Image> _backgroundImage;
    Colour _selectedColor = Colour::White;
    Colour _unselectedColor = Colour::White;
    Colour _inGameColor = Colour::White;
    Colour _offlineColor = Colour::White;
    // A button that not every row has.
    Ref<FriendActionButton> _primaryAction;
    Ref<FriendActionButton> _ignoreAction;
};

}  // namespace game
