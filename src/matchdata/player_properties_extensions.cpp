#include "matchdata/player_properties_extensions.h"

#include <algorithm>

#include "matchdata/player_properties.h"
#include "matchdata/player_score_comparer.h"
#include "room/room_client.h"
#include "room/room_protocol.h"

namespace game {

static constexpr float pingInterval = 5;

static Team ToTeam(uint8_t number) {
    const Team team{number};
    return team == Team::Ct || team == Team::Tr ? team : Team::None;
}

Team PlayerPropertiesExtensions::GetTeam(const RoomPlayer& player) {
    return ToTeam(player.Properties().Get(teamKey, uint8_t(0)));
}

Team PlayerPropertiesExtensions::GetSendersTeam(const RoomMessageInfo& call) {
    return ToTeam(call.senderTeam);
}

void PlayerPropertiesExtensions::SetTeam(const RoomPlayer& player, Team team) {
    if (GetTeam(player) != team) Set(player, teamKey, team);
}

Routine PlayerPropertiesExtensions::UpdatePingRoutine() {
    const RoomClient& client = RoomClient::Current();
    for (;;) {
        if (client.PeerState() != RoomPeerState::Connected) co_yield Wait::Seconds(pingInterval);
        Set(client.LocalPlayer(), "ping", client.RoundTripTime());
        co_yield Wait::Seconds(pingInterval);
    }
}

std::optional<RoomBytes> PlayerPropertiesExtensions::GetAvatar(const RoomPlayer& player) {
    const RoomValue* picture = player.Properties().Find("avatar");
    if (!picture) return std::nullopt;
    return picture->As<RoomBytes>();
}

RoomTable& PlayerPropertiesExtensions::GetHitsLog(const RoomPlayer& player) {
    return player.LocalProperties().Nested("hits_logs");
}

void PlayerPropertiesExtensions::AddHitDamage(const RoomPlayer& victim, const RoomPlayer& shooter,
                                              int damage) {
    const int64_t sum = int64_t(GetDamageFrom(victim, shooter)) + damage;
    GetHitsLog(victim).Set(shooter.Number(), int32_t(std::min<int64_t>(sum, INT32_MAX)));
}

int PlayerPropertiesExtensions::GetDamageFrom(const RoomPlayer& victim, const RoomPlayer& shooter) {
    return GetHitsLog(victim).Get(shooter.Number(), 0);
}

RoomPlayer PlayerPropertiesExtensions::GetAssistsPlayer(const RoomPlayer& victim, const RoomPlayer& killer,
                                                        int minDamage) {
    int assistant = 0;
    int least = 0;
    for (const RoomEntry& hit : GetHitsLog(victim)) {
        const int damage = hit.value.As<int32_t>();
        if (hit.key.Is(killer.Number()) || damage < minDamage || (assistant != 0 && damage >= least))
            continue;
        assistant = hit.key.Number();
        least = damage;
    }
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    return room ? room->FindPlayer(assistant) : nullptr;
}

template <class F>
static std::vector<RoomPlayer> Filter(const std::vector<RoomPlayer>& players, F accepts) {
    std::vector<RoomPlayer> accepted;
    std::copy_if(players.begin(), players.end(), std::back_inserter(accepted), accepts);
    return accepted;
}

std::vector<RoomPlayer> PlayerPropertiesExtensions::GetByTeam(const Players& players, Team team,
                                                              bool excludeCurrentPlayer) {
    return Filter(players, [&](const RoomPlayer& player) {
        return !(excludeCurrentPlayer && player.IsLocal()) && GetTeam(player) == team;
    });
}

std::vector<RoomPlayer> PlayerPropertiesExtensions::GetWithTeam(const Players& players) {
    return Filter(players, [](const RoomPlayer& player) { return GetTeam(player) != Team::None; });
}

int PlayerPropertiesExtensions::GetCtPlayersCount(const Players& players) {
    return int(GetByTeam(players, Team::Ct, false).size());
}

int PlayerPropertiesExtensions::GetTrPlayersCount(const Players& players) {
    return int(GetByTeam(players, Team::Tr, false).size());
}

std::vector<RoomPlayer> PlayerPropertiesExtensions::OrderByScore(const Players& players) {
    return PlayerScoreComparer().Order(players);
}

bool PlayerPropertiesExtensions::IsAllDead(const Players& players, Team team) {
    return std::all_of(players.begin(), players.end(), [&](const RoomPlayer& player) {
        return GetTeam(player) != team || PlayerProperties::IsDead(player);
    });
}

}  // namespace game
