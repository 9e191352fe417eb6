#pragma once

#include <functional>

#include "backend/rpc/credential.h"
#include "backend/rpc/orvex_api.h"
#include "backend/rpc/orvex_event.h"
#include "engine/base/mutex.h"
#include "engine/text/platform.h"

namespace game {

// The player's session with the back end; a client has one.
//
//     OrvexPlayerApi::Init(gameId, version, Platform::Android, AddPlayerServices);
//     co_await OrvexPlayerApi::Instance().SignInAsync(std::make_shared<FacebookCredential>(token));
class OrvexPlayerApi : public OrvexApi {
public:
    // Makes the API, then lets addServices add the services, whose constructors reach for Instance.
    // OrvexException when there is one already.
    static void Init(const std::string& gameId, const std::string& gameVersion, Platform platform,
                     const std::function<void(OrvexPlayerApi&)>& addServices = nullptr);
    static bool IsInitialized();
    // OrvexException before Init and after Destroy.
    static OrvexPlayerApi& Instance();
    // Ends the session, whatever it is doing, and the services. Main thread. The end of the client does it as
    // well.
    static void Destroy();

    // A folder for files that may get lost; the system's temporary folder unless set before Init.
    static const std::string& TempPath();
    static void SetTempPath(const std::string& path);

    ~OrvexPlayerApi() override;

    // Raised when a session has lost its link and the services are unloaded. Not for one that is still being
    // opened: its task fails.
    OrvexEvent<> ConnectionFailedEvent;
    // Whether events run on the main thread; if not, they run on the thread that raises them.
    std::atomic<bool> SyncContextEnabled{true};

    // Whether it holds a session ticket.
    bool IsAuthenticated() const;
    // Whether somebody else has signed in with this account since: the back end keeps one session for each.
    // Until the next sign-in.
    bool IsReplaced() const;
    // Done when the services are loaded. ArgumentNullException "credential" at once when there is none.
    //
    // The ticket is kept for reconnecting and for signing in with the same credential again, until the back
    // end refuses it.
    Task<> SignInAsync(std::shared_ptr<ICredential> credential);
    // Signs in on this thread, which is never the main one.
    void SignIn(std::shared_ptr<ICredential> credential);
    Task<> LogoutAsync();
    // Ends the session, and forgets the ticket as well.
    void Disconnect() override;

    // Topics decide which events the back end pushes.
    Task<> Subscribe(const std::string& topic);
    Task<> Unsubscribe(const std::string& topic);

    // Posts the action; never waits for it.
    void ExecuteInMainThread(std::function<void()> action);

    // The local wall clock in milliseconds since the beginning of year 1.
    static int64_t GetTimeInMilliseconds();

protected:
    void Auth() override;
    void Handshake() override;
    bool OnConnectionFailedEvent() override;

private:
    struct RemoteServices;

    OrvexPlayerApi(const std::string& gameId, const std::string& gameVersion, Platform platform);
    void SetCredential(std::shared_ptr<ICredential> next);
    std::string RequestTicket(const ICredential& credential);

    const std::string gameVersion;
    const Platform platform;
    const std::unique_ptr<RemoteServices> remote;

    mutable Mutex mutex;
    std::shared_ptr<ICredential> credential GUARDED_BY(mutex);
    // What the handshake presents, none when empty, and the credential that it was given for.
    std::string ticket GUARDED_BY(mutex);
    std::shared_ptr<ICredential> ticketCredential GUARDED_BY(mutex);
    bool isReplaced GUARDED_BY(mutex) = false;
};

}  // namespace game
