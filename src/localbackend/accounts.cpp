#include "backend/rpc/remote/facebook_auth_remote_service.h"
#include "backend/rpc/remote/game_center_auth_remote_service.h"
#include "backend/rpc/remote/game_server_remote_service.h"
#include "backend/rpc/remote/google_auth_remote_service.h"
#include "backend/rpc/remote/handshake_remote_service.h"
#include "backend/rpc/remote/orvex_remote_service.h"
#include "backend/rpc/remote/test_auth_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/local_back_end.h"
#include "localbackend/players.h"
#include "localbackend/secrets.h"
#include "localbackend/services.h"

namespace game {

namespace {

using schema::common::Platform;

constexpr size_t maxTopics = 1000;

std::string Text(const std::vector<uint8_t>& bytes) {
    return {bytes.begin(), bytes.end()};
}

// Signs in with a proof of identity and gives the ticket for the handshake. No provider can be asked about
// the proof from here, so it is taken like a password: who has it is the player who came with it first.
std::string SignIn(BackEnd& backEnd, std::initializer_list<std::string> proof, const std::string& gameVersion,
                   const std::string& newName = "") {
    Database& data = backEnd.Data();
    std::string all;
    for (const std::string& part : proof) all += std::to_string(part.size()) + ":" + part;
    const Database::Bytes hash = HashOf(all);
    std::optional<PlayerId> player = data.Find<PlayerId>("SELECT player FROM account WHERE proof = ?", hash);
    if (!player) {
        player = AddPlayer(backEnd, newName);
        data.Run("INSERT INTO account VALUES (?, ?)", hash, *player);
    }
    const std::string ticket = NewSecret();
    data.Run("INSERT OR REPLACE INTO ticket VALUES (?, ?, ?)", *player, HashOf(ticket), gameVersion);
    return ticket;
}

void PresentTicket(BackEnd& backEnd, BackEnd::Session& session, const std::string& ticket) {
    const auto found = backEnd.Data().Find<PlayerId, std::string>(
        "SELECT player, version FROM ticket WHERE hash = ?", HashOf(ticket));
    if (!found) throw TicketExpiredRpcException();
    const auto& [player, gameVersion] = *found;
    backEnd.SignIn(session, player, gameVersion);
}

}  // namespace

void AddAccounts(BackEnd& backEnd, const BackEndSettings& settings) {
    Database& data = backEnd.Data();
    data.Run(
        "CREATE TABLE IF NOT EXISTS account (proof BLOB PRIMARY KEY, player INTEGER NOT NULL REFERENCES "
        "player)");
    // The last one of each player.
    data.Run(R"(CREATE TABLE IF NOT EXISTS ticket (
        player INTEGER PRIMARY KEY REFERENCES player, hash BLOB NOT NULL UNIQUE, version TEXT NOT NULL))");

    backEnd.ForAnybody(&GoogleAuthRemoteService::ProtoAuth,
                       [&](BackEnd::Session&, const schema::auth::AuthGoogle& auth) {
                           return SignIn(backEnd, {"google", auth.authcode()}, auth.gameversion());
                       });
    backEnd.ForAnybody(&GoogleAuthRemoteService::Auth,
                       [&](BackEnd::Session&, const std::string&, const std::string& version, Platform,
                           const std::string& code) {
                           return SignIn(backEnd, {"google", code}, version);
                       });
    backEnd.ForAnybody(&FacebookAuthRemoteService::ProtoAuth,
                       [&](BackEnd::Session&, const schema::auth::AuthFacebook& auth) {
                           return SignIn(backEnd, {"facebook", auth.token()}, auth.gameversion());
                       });
    backEnd.ForAnybody(&FacebookAuthRemoteService::Auth,
                       [&](BackEnd::Session&, const std::string&, const std::string& version, Platform,
                           const std::string& token) {
                           return SignIn(backEnd, {"facebook", token}, version);
                       });
    backEnd.ForAnybody(
        &GameCenterAuthRemoteService::Auth,
        [&](BackEnd::Session&, const std::string&, const std::string& version, Platform,
            const std::string& playerId, const std::string& bundleId, const std::string& keyUrl,
            const std::vector<uint8_t>& signature, const std::vector<uint8_t>& salt, int64_t timestamp,
            const std::string& defaultName) {
            return SignIn(backEnd,
                          {"gamecenter", playerId, bundleId, keyUrl, Text(signature), Text(salt),
                           std::to_string(timestamp)},
                          version, defaultName);
        });
    backEnd.ForAnybody(
        &TestAuthRemoteService::Auth, [&backEnd, secret = settings.testToken](
                                          BackEnd::Session&, const std::string&, const std::string& version,
                                          Platform, const std::string& token) {
            if (secret.empty() || !BeginsWithSecret(token, secret)) throw AuthenticationFailedRpcException();
            // "secret.alice" is called alice.
            const std::string rest = token.substr(secret.size());
            return SignIn(backEnd, {"test", token}, version, rest.starts_with('.') ? rest.substr(1) : "");
        });

    backEnd.ForAnybody(&HandshakeRemoteService::ProtoHandshake,
                       [&](BackEnd::Session& session, const schema::auth::Handshake& handshake) {
                           PresentTicket(backEnd, session, handshake.ticket());
                       });
    backEnd.ForAnybody(&HandshakeRemoteService::Handshake,
                       [&](BackEnd::Session& session, const std::string& ticket) {
                           PresentTicket(backEnd, session, ticket);
                       });
    backEnd.ForSignedIn(&HandshakeRemoteService::Logout, [&](BackEnd::Session& session) {
        data.Run("DELETE FROM ticket WHERE player = ?", session.player);
        backEnd.SignOut(session);
    });

    backEnd.ForAnybody(&GameServerRemoteService::ServerHandshake,
                       [key = settings.gameServerKey](BackEnd::Session& session,
                                                      const schema::gameserver::ServerHandshake& handshake) {
                           const std::string& given = handshake.apikey();
                           if (key.empty() || given.size() != key.size() || !BeginsWithSecret(given, key))
                               throw InvalidApiKeyRpcException();
                           session.isGameServer = true;
                       });
    backEnd.ForSignedIn(&GameServerRemoteService::Logout,
                        [](BackEnd::Session& session) { session.isGameServer = false; });

    backEnd.ForPlayers(&OrvexRemoteService::SystemTime, [](PlayerId) { return BackEnd::Now(); });
    backEnd.ForPlayers(&OrvexRemoteService::Subscribe, [&](PlayerId player, const std::string& topic) {
        std::set<std::string>& topics = backEnd.Find(player)->topics;
        if (topics.size() >= maxTopics) throw ConstraintViolationRpcException();
        topics.insert(topic);
    });
    backEnd.ForPlayers(&OrvexRemoteService::Unsubscribe, [&](PlayerId player, const std::string& topic) {
        backEnd.Find(player)->topics.erase(topic);
    });
}

}  // namespace game
