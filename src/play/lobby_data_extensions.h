#pragma once

#include <string>
#include <vector>

#include "backend/services/matchmaking/lobby_events.h"
#include "engine/base/task.h"
#include "engine/objects/fields.h"
#include "inventory/inventory_item_id.h"

namespace game {

class OrvexMatchmakingService;

// What a lobby plays.
struct LobbyOptions {
    std::string GameModeName;
    // The names of levels; any level when there are none.
    std::vector<std::string> LevelNames;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(GameModeName));
        visit(FIELD(LevelNames));
    }
};

// What the members of a lobby tell each other in its data: its options, written by the owner, and the badge
// of each member, written by themselves. Other clients read the same keys and texts.
//
// Writing changes nothing here until the back end tells everybody (LobbyDataChangedEvent). Reading doesn't
// trust the writer: options that can't be played, and a badge that is no number, count as missing.
struct LobbyDataExtensions {
    static inline const std::string LobbyOptionsKey = "LobbyOptions";
    // The key of a member's badge; the member's id at the back end follows.
    static inline const std::string MemberBadgeIdPrefix = "MemberBadgeId";

    // Whether the current lobby has options; OutOfLobbyException without a lobby.
    static bool HasLobbyOptions(const OrvexMatchmakingService& service);
    static LobbyOptions GetLobbyOptions(const OrvexMatchmakingService& service);
    // What a lobby plays. KeyNotFoundException when it has no options.
    static LobbyOptions GetLobbyOptions(const OrvexLobby& lobby);
    static Task<> SetLobbyOptions(OrvexMatchmakingService& service, const LobbyOptions& options);
    // Whether the options have changed. They may have been taken away: ask HasLobbyOptions before reading.
    static bool IsLobbyOptionsChanged(const LobbyDataChangedEventArgs& args);

    static std::string GetMemberBadgeIdKey(const std::string& playerId) {
        return MemberBadgeIdPrefix + playerId;
    }
    // A member's badge; None for a member without one.
    static InventoryItemId GetMemberBadgeId(const OrvexLobby& lobby, const std::string& playerId);
    // Publishes the signed-in player's badge.
    static Task<> SetMemberBadgeId(OrvexMatchmakingService& service, InventoryItemId badgeId);
    static bool IsSomeMemberBadgeIdChanged(const LobbyDataChangedEventArgs& args);

    // The oldest invite that this friend has sent, or none.
    static std::shared_ptr<const OrvexLobbyInvite> GetLobbyInvite(const OrvexMatchmakingService& service,
                                                                  const std::string& friendId);
};

}  // namespace game
