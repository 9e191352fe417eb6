/*
 * Picks one action for a player when SetFriend is called, labels the button with it, and runs it
 * on a click.
 */
#include "social/actions/friend_action_button.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(FriendActionButton);

void FriendActionButton::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &FriendActionButton::OnClick);
}

void FriendActionButton::SetFriend(const std::shared_ptr<OrvexFriend>& newPlayer) {
    player = newPlayer;
    action = nullptr;
    // The order of the ids is their priority. The choice is made only here, so a changed
    // relationship needs another call.
    for (const FriendActionId id : _ids) {
        const FriendAction* candidate = FriendActions::FindAction(id);
        if (!candidate || !candidate->IsSupported(*player)) continue;
        action = candidate;
        break;
    }
    SetVisible(action != nullptr);
    if (action) GetObject().FindInChildren<Text>(true)->SetText(action->LocalizedText());
    // With status Friend and the flag false, the object shows for everybody except friends.
    if (_conditionObject)
        _conditionObject->SetActive((player->Relationship == _conditionStatus) == _isConditionTrue);
}

void FriendActionButton::OnClick() {
    FriendActions::ExecuteAction(action->Id, player, listener);
}

void FriendActionButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_ids));
    visit(FIELD(_conditionObject));
    visit(FIELD(_conditionStatus));
    visit(FIELD(_isConditionTrue));
}

}  // namespace game
