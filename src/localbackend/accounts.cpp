#include "backend/rpc/remote/account_link_remote_service.h"
#include "backend/rpc/remote/custom_auth_remote_service.h"
#include "backend/rpc/remote/facebook_auth_remote_service.h"
#include "backend/rpc/remote/game_center_auth_remote_service.h"
#include "backend/rpc/remote/game_server_remote_service.h"
#include "backend/rpc/remote/google_auth_remote_service.h"
#include "backend/rpc/remote/handshake_remote_service.h"
#include "backend/rpc/remote/orvex_remote_service.h"
#include "backend/rpc/remote/test_auth_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/limits.h"
#include "localbackend/local_back_end.h"
#include "localbackend/players.h"
#include "localbackend/secrets.h"
#include "localbackend/services.h"

namespace game {

namespace {

using schema::common::Platform;
using schema::player::AuthType;

constexpr int64_t linkTicketLife = 10 * 60 * 1000;

std::string Text(const std::vector<uint8_t>& bytes) {
    return {bytes.begin(), bytes.end()};
}

// Signs in with a proof of identity and gives the ticket for the handshake. No provider can be asked about
// the proof from here, so it is taken like a password: who has it is the player who came with it first.
std::string SignIn(BackEnd& backEnd, const BackEnd::Session& caller, AuthType type,
                   std::initializer_list<std::string> proof, const std::string& gameVersion,
                   const std::string& newName = "") {
    // The first part names the provider; the second is what only this player has.
    if (proof.begin()[1].empty()) throw AuthenticationFailedRpcException();
    if (gameVersion.size() > maxNameBytes) throw WrongVersionRpcException();
    Database& data = backEnd.Data();
    std::string all;
    for (const std::string& part : proof) all += std::to_string(part.size()) + ":" + part;
    const Database::Bytes hash = HashOf(all);
    std::optional<PlayerId> player = data.Find<PlayerId>("SELECT player FROM account WHERE proof = ?", hash);
    if (!player) {
        // The address first: those whom it refuses don't count for all.
        backEnd.LimitPerMinute("newcomers from " + backEnd.RemoteAddress(caller), maxNewcomersOfAddress);
        backEnd.LimitPerMinute("newcomers", maxNewcomers);
        player = AddPlayer(backEnd, newName);
        for (const auto& welcome : backEnd.newcomers) welcome(*player);
    }
    // Accounts of the first layout have no type yet.
    data.Run("INSERT OR REPLACE INTO account (proof, player, type) VALUES (?, ?, ?)", hash, *player, type);
    const std::string ticket = NewSecret();
    data.Run("INSERT OR REPLACE INTO ticket (player, hash, version, type) VALUES (?, ?, ?, ?)", *player,
             HashOf(ticket), gameVersion, type);
    return ticket;
}

void PresentTicket(BackEnd& backEnd, BackEnd::Session& session, const std::string& ticket) {
    const auto found = backEnd.Data().Find<PlayerId, std::string>(
        "SELECT player, version FROM ticket WHERE hash = ?", HashOf(ticket));
    if (!found) throw TicketExpiredRpcException();
    const auto& [player, gameVersion] = *found;
    backEnd.SignIn(session, player, gameVersion);
}

// Adds sign-in with accounts of other services, which is refused when they aren't taken.
void AddOutsideAccounts(BackEnd& backEnd, bool areTaken) {
    const auto signIn = [&backEnd, areTaken](const BackEnd::Session& caller, AuthType type,
                                             std::initializer_list<std::string> proof,
                                             const std::string& gameVersion,
                                             const std::string& newName = "") {
        if (!areTaken) throw AuthenticationFailedRpcException();
        return SignIn(backEnd, caller, type, proof, gameVersion, newName);
    };
    backEnd.ForAnybody(&GoogleAuthRemoteService::ProtoAuth, [signIn](BackEnd::Session& caller,
                                                                     const schema::auth::AuthGoogle& auth) {
        return signIn(caller, schema::player::GOOGLE_PLAY, {"google", auth.authcode()}, auth.gameversion());
    });
    backEnd.ForAnybody(&GoogleAuthRemoteService::Auth,
                       [signIn](BackEnd::Session& caller, const std::string&, const std::string& version,
                                Platform, const std::string& code) {
                           return signIn(caller, schema::player::GOOGLE_PLAY, {"google", code}, version);
                       });
    backEnd.ForAnybody(&FacebookAuthRemoteService::ProtoAuth,
                       [signIn](BackEnd::Session& caller, const schema::auth::AuthFacebook& auth) {
                           return signIn(caller, schema::player::FACEBOOK, {"facebook", auth.token()},
                                         auth.gameversion());
                       });
    backEnd.ForAnybody(&FacebookAuthRemoteService::Auth,
                       [signIn](BackEnd::Session& caller, const std::string&, const std::string& version,
                                Platform, const std::string& token) {
                           return signIn(caller, schema::player::FACEBOOK, {"facebook", token}, version);
                       });
    backEnd.ForAnybody(
        &GameCenterAuthRemoteService::Auth,
        [signIn](BackEnd::Session& caller, const std::string&, const std::string& version, Platform,
                 const std::string& playerId, const std::string& bundleId, const std::string& keyUrl,
                 const std::vector<uint8_t>& signature, const std::vector<uint8_t>& salt, int64_t timestamp,
                 const std::string& defaultName) {
            return signIn(caller, schema::player::GAME_CENTER,
                          {"gamecenter", playerId, bundleId, keyUrl, Text(signature), Text(salt),
                           std::to_string(timestamp)},
                          version, defaultName);
        });
}

// A player who plays with several accounts makes a ticket while signed in with one of them, and presents it
// with each of the others.
void AddLinks(BackEnd& backEnd) {
    using Remote = AccountLinkRemoteService;
    Database& data = backEnd.Data();
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS link_ticket (
        player INTEGER PRIMARY KEY REFERENCES player, hash BLOB NOT NULL UNIQUE, date INTEGER NOT NULL))");

    const auto makerOf = [&data](const std::string& ticket) {
        const auto maker = data.Find<PlayerId>("SELECT player FROM link_ticket WHERE hash = ? AND date > ?",
                                               HashOf(ticket), BackEnd::Now() - linkTicketLife);
        if (!maker) throw LinkTicketNotFoundRpcException();
        return *maker;
    };
    backEnd.ForPlayers(&Remote::CreateLinkTicket, [&data](PlayerId player) {
        const std::string ticket = NewSecret();
        data.Run("INSERT OR REPLACE INTO link_ticket VALUES (?, ?, ?)", player, HashOf(ticket),
                 BackEnd::Now());
        return ticket;
    });
    backEnd.ForPlayers(&Remote::GetPlayerByTicket, [&backEnd, makerOf](PlayerId, const std::string& ticket) {
        return ReadPlayer(backEnd, makerOf(ticket));
    });
    // From the next sign-in on. The player that the account had until now stays behind with all they have.
    backEnd.ForPlayers(&Remote::LinkAccount, [&data, makerOf](PlayerId player, const std::string& ticket) {
        const PlayerId maker = makerOf(ticket);
        if (maker == player) throw InvalidArgumentRpcException();
        // One of each type, since they are unlinked by it.
        if (data.Find<int>(
                "SELECT 1 FROM account WHERE player = ? AND type IN (SELECT type FROM account WHERE "
                "player = ?)",
                player, maker)) {
            throw TooManyAccountsLinkedRpcException();
        }
        data.Run("UPDATE account SET player = ? WHERE player = ?", maker, player);
        data.Run("DELETE FROM ticket WHERE player = ?", player);
        data.Run("DELETE FROM link_ticket WHERE player = ?", maker);
    });
    backEnd.ForPlayers(
        &Remote::UnlinkAccount, [&data](PlayerId player, const std::string& id, AuthType type) {
            if (ParseId(id) != player) throw NotEnoughPermissionRpcException();
            if (data.Find<AuthType>("SELECT type FROM ticket WHERE player = ?", player) == type)
                throw CantUnlinkCurrentAccountRpcException();
            if (data.Run("DELETE FROM account WHERE player = ? AND type = ?", player, type) == 0)
                throw AccountNotFoundRpcException();
        });
}

}  // namespace

void AddAccounts(BackEnd& backEnd, const BackEndSettings& settings) {
    Database& data = backEnd.Data();
    data.MakeTable(
        "CREATE TABLE IF NOT EXISTS account (proof BLOB PRIMARY KEY, player INTEGER NOT NULL REFERENCES "
        "player, type INTEGER NOT NULL DEFAULT 0)");
    // The last one of each player.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS ticket (
        player INTEGER PRIMARY KEY REFERENCES player, hash BLOB NOT NULL UNIQUE, version TEXT NOT NULL,
        type INTEGER NOT NULL DEFAULT 0))");

    // Nothing in the protocol makes an account with a password, so there is none that could be right.
    backEnd.ForAnybody(&CustomAuthRemoteService::Auth, [](BackEnd::Session&, const auto&...) -> std::string {
        throw AuthenticationFailedRpcException();
    });
    AddOutsideAccounts(backEnd, settings.takesOutsideAccounts);
    backEnd.ForAnybody(&TestAuthRemoteService::Auth,
                       [&backEnd, secret = settings.testToken](BackEnd::Session& caller, const std::string&,
                                                               const std::string& version, Platform,
                                                               const std::string& token) {
                           if (secret.empty() || !BeginsWithSecret(token, secret))
                               throw AuthenticationFailedRpcException();
                           // "secret.alice" is called alice, and so is "secret.alice.x7k2", whose token
                           // others can't guess.
                           const std::string rest = token.substr(secret.size());
                           return SignIn(backEnd, caller, schema::player::TEST, {"test", token}, version,
                                         rest.starts_with('.') ? rest.substr(1, rest.find('.', 1) - 1) : "");
                       });

    AddLinks(backEnd);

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
                       [&backEnd, key = settings.gameServerKey](
                           BackEnd::Session& session, const schema::gameserver::ServerHandshake& handshake) {
                           const std::string& given = handshake.apikey();
                           if (key.empty() || given.size() != key.size() || !BeginsWithSecret(given, key))
                               throw InvalidApiKeyRpcException();
                           session.isGameServer = true;
                           backEnd.SetKnown(session);
                       });
    backEnd.ForSignedIn(&GameServerRemoteService::Logout,
                        [](BackEnd::Session& session) { session.isGameServer = false; });

    backEnd.ForPlayers(&OrvexRemoteService::SystemTime, [](PlayerId) { return BackEnd::Now(); });
    backEnd.ForPlayers(&OrvexRemoteService::Subscribe, [&](PlayerId player, const std::string& topic) {
        std::set<std::string>& topics = backEnd.Find(player)->topics;
        if (topics.size() >= maxTopics || topic.size() > maxNameBytes)
            throw ConstraintViolationRpcException();
        topics.insert(topic);
    });
    backEnd.ForPlayers(&OrvexRemoteService::Unsubscribe, [&](PlayerId player, const std::string& topic) {
        backEnd.Find(player)->topics.erase(topic);
    });
}

}  // namespace game
