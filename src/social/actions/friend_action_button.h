#pragma once

#include "backend/services/friends/orvex_friend.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "social/actions/friend_actions.h"
#include "ui/view.h"

namespace game {

// The first of its actions that fits a player, on the button beside it. Hidden when none does.
class FriendActionButton : public View {
public:
    void SetFriend(const std::shared_ptr<OrvexFriend>& newPlayer);
    void SetListener(const Ref<FriendActionListener>& value) { listener = value; }

    // RequiredComponentException without a button.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick();

    std::vector<FriendActionId> _ids;
    // Another object, which may be missing. It is seen while the player's relationship is this one, or while
    // it isn't.
    Ref<Object> _conditionObject;
    RelationshipStatus _conditionStatus = RelationshipStatus::None;
    bool _isConditionTrue = true;

    std::shared_ptr<OrvexFriend> player;
    // The action that the button offers; null when there is none.
    const FriendAction* action = nullptr;
    Ref<FriendActionListener> listener;
};

}  // namespace game
