/*
 * Reads and writes a lobby's dictionary of texts: the options as JSON under one key, and each
 * member's badge number under a key that ends with the player's id. Options are read through
 * FindOptions, which parses the text and checks its mode and levels, so that a failure there looks
 * the same to callers as a missing key. The writers hand a dictionary with one entry to the
 * service and return its task.
 */
#include "play/lobby_data_extensions.h"

#include <algorithm>
#include <optional>

#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/log/tagged_logger.h"
#include "engine/assets/json_record.h"
#include "modes/game_mode.h"
#include "modes/level_definitions.h"

namespace game {

namespace {

std::optional<std::string> Find(const OrvexLobby& lobby, const std::string& key) {
    const std::map<std::string, std::string> data = lobby.Data;
    const auto found = data.find(key);
    return found == data.end() ? std::nullopt : std::optional(found->second);
}

std::optional<LobbyOptions> FindOptions(const OrvexLobby& lobby) {
    const std::optional<std::string> text = Find(lobby, LobbyDataExtensions::LobbyOptionsKey);
    if (!text) return std::nullopt;
    try {
        const LobbyOptions options = FromJson<LobbyOptions>(*text);
        // This call and those for the levels are made only for their exceptions: a mode or level
        // that can't be found lands in the catch below. Options for Defuse with the level
        // "Nowhere" thus count as none.
        GameModeUtils::Load(options.GameModeName);
        for (const std::string& level : options.LevelNames) LevelDefinitions::GetLevel(level);
        return options;
    } catch (const std::exception& failure) {
        LoggerOf<LobbyDataExtensions>().Warning("The lobby's options can't be used: {0}", failure.what());
        return std::nullopt;
    }
}

}  // namespace

bool LobbyDataExtensions::HasLobbyOptions(const OrvexMatchmakingService& service) {
    return FindOptions(*service.CurrentLobby()).has_value();
}

LobbyOptions LobbyDataExtensions::GetLobbyOptions(const OrvexMatchmakingService& service) {
    return GetLobbyOptions(*service.CurrentLobby());
}

LobbyOptions LobbyDataExtensions::GetLobbyOptions(const OrvexLobby& lobby) {
    std::optional<LobbyOptions> options = FindOptions(lobby);
    if (!options) throw KeyNotFoundException("The lobby has no options");
    return *std::move(options);
}

Task<> LobbyDataExtensions::SetLobbyOptions(OrvexMatchmakingService& service, const LobbyOptions& options) {
    return service.SetLobbyData({{LobbyOptionsKey, ToJson(options)}});
}

bool LobbyDataExtensions::IsLobbyOptionsChanged(const LobbyDataChangedEventArgs& args) {
    return args.LobbyData.contains(LobbyOptionsKey);
}

InventoryItemId LobbyDataExtensions::GetMemberBadgeId(const OrvexLobby& lobby, const std::string& playerId) {
    const std::optional<std::string> text = Find(lobby, GetMemberBadgeIdKey(playerId));
    // A missing text and one that is no number both end as 0: "101" gives 101, while "gold" or an
    // absent key gives 0.
    return InventoryItemId(ParseInt(text.value_or("")).value_or(0));
}

Task<> LobbyDataExtensions::SetMemberBadgeId(OrvexMatchmakingService& service, InventoryItemId badgeId) {
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    return service.SetLobbyData({{GetMemberBadgeIdKey(player->Id), std::to_string(int(badgeId))}});
}

bool LobbyDataExtensions::IsSomeMemberBadgeIdChanged(const LobbyDataChangedEventArgs& args) {
    // The prefix is enough, since the member's id follows it: "MemberBadgeId42" matches,
    // "LobbyOptions" doesn't.
    return std::ranges::any_of(
        args.LobbyData, [](const auto& entry) { return entry.first.starts_with(MemberBadgeIdPrefix); });
}

std::shared_ptr<const OrvexLobbyInvite> LobbyDataExtensions::GetLobbyInvite(
    const OrvexMatchmakingService& service, const std::string& friendId) {
    // The local keeps the list alive while the iterator found in it is in use.
    const OrvexMatchmakingService::Invites invites = service.LobbyInvitesIncoming();
    const auto found =
        std::ranges::find_if(invites, [&](const auto& invite) { return invite->Friend->Id == friendId; });
    return found == invites.end() ? nullptr : *found;
}

}  // namespace game
