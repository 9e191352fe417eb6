/*
 * Receives pushed clan events, each as one schema message, under the listener name given in the
 * constructor. Some events come in pairs, one about the signed-in player and one about another
 * member, such as being kicked or joining. A subscriber that keeps a member list needs both sides
 * of a pair.
 */
#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/clan_message.pb.h"

namespace game {

// Events of the signed-in player's clan. Some names on the wire begin with a capital letter.
class ClansRemoteEventListener : public RemoteEventListener {
public:
    ClansRemoteEventListener() : RemoteEventListener("ClansRemoteEventListener") {}

    RemoteEvent<void(schema::clan::OnLeftFromClan onLeftFromClan)> OnLeftFromClan{this, "onLeftFromClan"};
    // The message type ends in "Event" but the wire name doesn't, so neither can be worked out
    // from the other.
    RemoteEvent<void(schema::clan::OnClanUpgradeEvent onClanUpgradeEvent)> OnClanUpgrade{this,
                                                                                         "onClanUpgrade"};
    // The capital letter belongs to the wire name; changing it to match its neighbours would make
    // it a different name.
    RemoteEvent<void(schema::clan::OnJoinRequestTakenEvent onJoinRequestTakenEvent)> OnJoinRequestTaken{
        this, "OnJoinRequestTaken"};
    // Here the "Event" ending is part of the wire name as well.
    RemoteEvent<void(schema::clan::OnInvitedToClanEvent onInvitedToClanEvent)> OnInvitedToClanEvent{
        this, "OnInvitedToClanEvent"};
    RemoteEvent<void(schema::clan::OnClanNameChanged onClanNameChanged)> OnClanNameChanged{
        this, "onClanNameChanged"};
    // About the signed-in player; OnKickedMember below is about another member and carries a
    // different message.
    RemoteEvent<void(schema::clan::OnKickedEvent onKickedEvent)> OnKickedEvent{this, "onKickedEvent"};
    RemoteEvent<void(schema::clan::OnKickedMemberEvent onKickedMemberEvent)> OnKickedMember{this,
                                                                                            "OnKickedMember"};
    RemoteEvent<void(schema::clan::OnIncomingClanMessage onIncomingClanMessage)> OnIncomingClanMessage{
        this, "onIncomingClanMessage"};
    RemoteEvent<void(schema::clan::OnClanTypeChanged onClanTypeChanged)> OnClanTypeChanged{
        this, "onClanTypeChanged"};
    RemoteEvent<void(schema::clan::OnRequestDeclined onRequestDeclined)> OnRequestDeclined{
        this, "onRequestDeclined"};
    RemoteEvent<void(schema::clan::OnAssignedRoleEvent onAssignedRoleEvent)> OnAssignedRoleEvent{
        this, "OnAssignedRoleEvent"};
    RemoteEvent<void(schema::clan::OnMemberJoinedToClanEvent onMemberJoinedToClanEvent)> OnMemberJoinedToClan{
        this, "OnMemberJoinedToClan"};
    // The signed-in player's own joining, while OnMemberJoinedToClan tells of somebody else's.
    RemoteEvent<void(schema::clan::OnJoinedToClanEvent onJoinedToClanEvent)> OnJoinedToClan{this,
                                                                                            "OnJoinedToClan"};
};

}  // namespace game
