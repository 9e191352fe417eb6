/*
 * Signs a player in and keeps the ticket this gives. A sign-in stores the credential and starts an
 * attempt; the base class connects and then calls Auth, which gets a ticket unless the one at hand
 * came from the same credential, and Handshake, which presents it. The ticket outlives a lost
 * link, so reconnecting needs no authentication, while Disconnect or a refusal clears it.
 * Credential, ticket and isReplaced are shared between threads under mutex, which is not held
 * during remote calls. Init has to come before Instance.
 */
#include "backend/rpc/orvex_player_api.h"

#include <ctime>
#include <filesystem>

#include "backend/rpc/client_service.h"
#include "backend/rpc/connection_error.h"
#include "backend/rpc/enum_mapper.h"
#include "backend/rpc/remote/custom_auth_remote_service.h"
#include "backend/rpc/remote/facebook_auth_remote_service.h"
#include "backend/rpc/remote/game_center_auth_remote_service.h"
#include "backend/rpc/remote/google_auth_remote_service.h"
#include "backend/rpc/remote/handshake_remote_service.h"
#include "backend/rpc/remote/orvex_remote_service.h"
#include "backend/rpc/remote/test_auth_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "engine/base/main_queue.h"

namespace game {

namespace {

constinit ClientLocal<std::unique_ptr<OrvexPlayerApi>> playerApi;

struct TempFolder {
    // Each client starts with the system's temporary directory, until SetTempPath changes it.
    std::string path = std::filesystem::temp_directory_path();
};
constinit ClientLocal<TempFolder> tempFolder;

// The back end doesn't know the ticket any more: a new one is needed.
bool RefusesTicket(const RpcException& error) {
    return dynamic_cast<const TicketExpiredRpcException*>(&error) ||
           dynamic_cast<const InvalidPlayerSessionRpcException*>(&error) ||
           dynamic_cast<const UnauthorizedException*>(&error);
}

}  // namespace

struct OrvexPlayerApi::RemoteServices {
    explicit RemoteServices(RpcClient* client)
        : google(client),
          gameCenter(client),
          facebook(client),
          test(client),
          handshake(client),
          orvex(client) {}
    GoogleAuthRemoteService google;
    GameCenterAuthRemoteService gameCenter;
    FacebookAuthRemoteService facebook;
    TestAuthRemoteService test;
    HandshakeRemoteService handshake;
    OrvexRemoteService orvex;
};

void OrvexPlayerApi::Init(const std::string& gameId, const std::string& gameVersion, Platform platform,
                          const std::function<void(OrvexPlayerApi&)>& addServices) {
    if (IsInitialized()) throw OrvexException("OrvexPlayerApi already initialized");
    playerApi->reset(new OrvexPlayerApi(gameId, gameVersion, platform));
    Client::Current().AtEnd(Destroy);
    if (addServices) addServices(**playerApi);
}

bool OrvexPlayerApi::IsInitialized() {
    return *playerApi != nullptr;
}

OrvexPlayerApi& OrvexPlayerApi::Instance() {
    if (!IsInitialized()) throw OrvexException("OrvexPlayerApi is not initialized");
    return **playerApi;
}

void OrvexPlayerApi::Destroy() {
    if (!IsInitialized()) return;
    // Closed while the object is still whole: work that is ending may call this class's overrides,
    // which is no longer possible once its destructor has run.
    Instance().Close();
    playerApi->reset();
}

const std::string& OrvexPlayerApi::TempPath() {
    return tempFolder->path;
}
void OrvexPlayerApi::SetTempPath(const std::string& path) {
    tempFolder->path = path;
}

OrvexPlayerApi::OrvexPlayerApi(const std::string& gameId, const std::string& gameVersion, Platform platform)
    : OrvexApi(gameId),
      gameVersion(gameVersion),
      platform(platform),
      remote(std::make_unique<RemoteServices>(&ClientService())) {}

// Defined here, where RemoteServices is complete, as std::unique_ptr needs it to delete one.
OrvexPlayerApi::~OrvexPlayerApi() = default;

// Tells whether there is a ticket, not whether there is a connection: it stays true when the link
// is lost.
bool OrvexPlayerApi::IsAuthenticated() const {
    const Lock lock(mutex);
    return !ticket.empty();
}

// True after a handshake was refused with TicketExpiredRpcException, until the next sign-in or
// Disconnect.
bool OrvexPlayerApi::IsReplaced() const {
    const Lock lock(mutex);
    return isReplaced;
}

Task<> OrvexPlayerApi::SignInAsync(std::shared_ptr<ICredential> credential) {
    // Runs on the calling thread, so a null credential throws here and not in the task.
    SetCredential(std::move(credential));
    // The attempt is taken here and not in the worker, so a Disconnect right after this call ends
    // it even if the worker hasn't started.
    return Async([this, attempt = BeginAttempt()] { ConnectAndAuthorize(attempt); });
}

void OrvexPlayerApi::SignIn(std::shared_ptr<ICredential> credential) {
    SetCredential(std::move(credential));
    ConnectAndAuthorize(BeginAttempt());
}

void OrvexPlayerApi::SetCredential(std::shared_ptr<ICredential> next) {
    if (!next) throw ArgumentNullException("credential");
    const Lock lock(mutex);
    credential = std::move(next);
    isReplaced = false;
}

Task<> OrvexPlayerApi::LogoutAsync() {
    return Async([this] { Disconnect(); });
}

void OrvexPlayerApi::Disconnect() {
    // The ticket goes only after the connection has ended, so that a sign-in that is under way can't bring
    // one any more.
    const auto forget = [this] {
        const Lock lock(mutex);
        ticket.clear();
        isReplaced = false;
    };
    // Unloading a service may throw. The ticket goes even then, and the caller still gets the
    // error.
    try {
        OrvexApi::Disconnect();
    } catch (...) {
        forget();
        throw;
    }
    forget();
}

Task<> OrvexPlayerApi::Subscribe(const std::string& topic) {
    return Async([this, topic] { remote->orvex.Subscribe(topic); });
}

Task<> OrvexPlayerApi::Unsubscribe(const std::string& topic) {
    return Async([this, topic] { remote->orvex.Unsubscribe(topic); });
}

void OrvexPlayerApi::ExecuteInMainThread(std::function<void()> action) {
    if (!action) throw ArgumentNullException("action");
    // Runs at once on the calling thread, and what the action throws reaches the caller.
    if (!SyncContextEnabled) return action();
    Client::Current().Queue().Post(std::move(action));
}

// Moves the UTC clock by the local offset. At second 0 of 1970 with an offset of one hour it gives
// 62'135'596'800'000 + 3600 * 1000 = 62'135'600'400'000. It follows the system clock and so can
// jump, as when daylight saving begins.
int64_t OrvexPlayerApi::GetTimeInMilliseconds() {
    constexpr int64_t from1To1970 = 62'135'596'800'000;
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    tm local{};
    localtime_r(&now.tv_sec, &local);
    return from1To1970 + (int64_t(now.tv_sec) + local.tm_gmtoff) * 1000 + now.tv_nsec / 1'000'000;
}

void OrvexPlayerApi::Auth() {
    std::shared_ptr<ICredential> current;
    {
        const Lock lock(mutex);
        current = credential;
        // ticketCredential is set together with the ticket, so it may be read once the ticket
        // isn't empty.
        if (!current || (!ticket.empty() && current->IsSame(*ticketCredential))) return;
        // The ticket of somebody else must not sign this player in.
        ticket.clear();
    }
    // Called without the lock, so that IsAuthenticated and Disconnect don't have to wait for the
    // network.
    const std::string given = RequestTicket(*current);
    const Lock lock(mutex);
    // A Disconnect during the request must not be followed by a stored ticket. It ends the
    // connection before it takes the lock to clear the ticket, so either the loss shows here or
    // the ticket stored below is cleared there.
    if (ClientService().State() != ConnectionState::Connected) throw ConnectionFailedException();
    ticket = given;
    ticketCredential = current;
}

// Chooses the remote service by the credential's class. One without a branch here gives an empty
// ticket, which Handshake rejects.
std::string OrvexPlayerApi::RequestTicket(const ICredential& credential) {
    const schema::common::Platform device = EnumMapper<schema::common::Platform, Platform>::ToProto(platform);
    if (const auto* google = dynamic_cast<const GoogleCredential*>(&credential)) {
        schema::auth::AuthGoogle auth;
        auth.set_gameid(GameId());
        auth.set_gameversion(gameVersion);
        auth.set_platform(device);
        auth.set_authcode(google->ServerAuthCode);
        return remote->google.ProtoAuth(auth);
    }
    if (const auto* player = dynamic_cast<const GameCenterCredential*>(&credential)) {
        return remote->gameCenter.Auth(GameId(), gameVersion, device, player->PlayerId, player->BundleId,
                                       player->PublicKeyUrl, player->Signature, player->Salt,
                                       player->Timestamp, player->DefaultName);
    }
    if (const auto* facebook = dynamic_cast<const FacebookCredential*>(&credential)) {
        schema::auth::AuthFacebook auth;
        auth.set_gameid(GameId());
        auth.set_gameversion(gameVersion);
        auth.set_platform(device);
        auth.set_token(facebook->Token);
        return remote->facebook.ProtoAuth(auth);
    }
    if (const auto* test = dynamic_cast<const TokenCredential*>(&credential)) {
        return remote->test.Auth(GameId(), gameVersion, device, test->Token);
    }
    return "";
}

void OrvexPlayerApi::Handshake() {
    schema::auth::Handshake handshake;
    {
        const Lock lock(mutex);
        if (ticket.empty()) throw ArgumentNullException("ticket");
        handshake.set_ticket(ticket);
    }
    try {
        remote->handshake.ProtoHandshake(handshake);
    } catch (const RpcException& error) {
        const Lock lock(mutex);
        // Another sign-in may have stored a newer ticket during the call, so only the one that was
        // presented is cleared. Other errors leave it for the next attempt.
        if (RefusesTicket(error) && ticket == handshake.ticket()) {
            ticket.clear();
            isReplaced = dynamic_cast<const TicketExpiredRpcException*>(&error) != nullptr;
        }
        throw;
    }
}

bool OrvexPlayerApi::OnConnectionFailedEvent() {
    const bool wasReady = OrvexApi::OnConnectionFailedEvent();
    // Raised after the base class has unloaded the services, so a listener that reconnects doesn't
    // find the old ones still loaded.
    if (wasReady) ConnectionFailedEvent.Invoke();
    return wasReady;
}

}  // namespace game
