/*
 * Ties the signed-in player's statistics to the back end. Load reads them into a buffer and
 * PostLoad merges that buffer into Stats, keeping what is pending for the same player. Between
 * BindEvents and UnbindEvents, pushed values go straight into Stats. StoreStats sends the pending
 * ones in a task and drops them only once the back end has taken them.
 */
#include "backend/services/stats/orvex_player_stats_service.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/player_stats_remote_event_listener.h"
#include "backend/rpc/remote/player_stats_remote_service.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {

namespace {

std::vector<OrvexPlayerStat> ToOriginal(const schema::player_stats::Stats& proto) {
    std::vector<OrvexPlayerStat> stats;
    for (const schema::player_stats::PlayerStat& stat : proto.stat()) {
        // The type's number is cast, so StatDefType has to number the types as the schema does.
        stats.push_back(
            {stat.name(), StatDefType(stat.type()), stat.intvalue(), stat.floatvalue(), stat.window()});
    }
    return stats;
}

}  // namespace

OrvexPlayerStatsService::OrvexPlayerStatsService(RpcClient& client)
    : client(client),
      remote(std::make_unique<PlayerStatsRemoteService>(&client)),
      listener(std::make_shared<PlayerStatsRemoteEventListener>()) {
    // Entries are applied one by one: an unknown type throws, which leaves those before it applied
    // and the event not raised.
    listener->OnStatsUpdated = [this](const std::vector<schema::player_stats::PlayerStat>& updated) {
        for (const schema::player_stats::PlayerStat& stat : updated) {
            switch (stat.type()) {
                case schema::player_stats::INT:
                    Stats->SetIntStatToCache(stat.name(), stat.intvalue());
                    break;
                case schema::player_stats::FLOAT:
                case schema::player_stats::AVGRATE:
                    Stats->SetFloatStatToCache(stat.name(), stat.floatvalue());
                    break;
                default:
                    throw ArgumentOutOfRangeException("type", std::to_string(stat.type()));
            }
        }
        OnStatsUpdatedEvent.Invoke();
    };
}

OrvexPlayerStatsService::~OrvexPlayerStatsService() = default;

void OrvexPlayerStatsService::Load() {
    // Set before the read, so that a store finishing between here and the end of PostLoad keeps
    // its changes pending for SetStats to apply.
    isLoading = true;
    loaded = ToOriginal(remote->GetStats());
}

void OrvexPlayerStatsService::PostLoad() {
    // The player has to be set by now, as its Id decides whether pending changes are kept.
    const std::string signedIn = OrvexPlayerService::Instance()->Player.Get()->Id;
    // What somebody else has achieved is theirs.
    if (signedIn != playerId) Stats->ResetChanges(Stats->GetChanges());
    playerId = signedIn;
    // Has to follow the reset above, as it lays whatever is still pending over the loaded values.
    Stats->SetStats(loaded);
    isLoading = false;
}

void OrvexPlayerStatsService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexPlayerStatsService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

Task<std::shared_ptr<OrvexPlayerStats>> OrvexPlayerStatsService::GetPlayerStats(const std::string& playerId) {
    return OrvexPlayerApi::Instance().Async([this, playerId] {
        return std::make_shared<OrvexPlayerStats>(ToOriginal(remote->GetPlayerStats(playerId)));
    });
}

Task<> OrvexPlayerStatsService::StoreStats() {
    return OrvexPlayerApi::Instance().Async([this] {
        // A copy, so the game can go on setting values during the call.
        const OrvexPlayerStats::Changes changes = Stats->GetChanges();
        std::vector<schema::player_stats::StorePlayerStat> protos;
        for (const auto& [name, change] : changes) {
            schema::player_stats::StorePlayerStat& proto = protos.emplace_back();
            proto.set_name(name);
            // Both fields are sent without a look at the type; the one that doesn't apply is 0.
            proto.set_storeint(change.IntValue);
            proto.set_storefloat(change.FloatValue);
        }
        // An exception here skips the reset and so leaves the changes pending.
        remote->StoreStats(protos, {});
        // What a session that begins has read may be older: the changes still have to count over it.
        if (!isLoading) Stats->ResetChanges(changes);
    });
}

Task<> OrvexPlayerStatsService::ResetStats() {
    return OrvexPlayerApi::Instance().Async([this] { remote->ResetStats(); });
}

}  // namespace game
