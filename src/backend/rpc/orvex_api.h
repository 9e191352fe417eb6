#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "backend/rpc/service.h"
#include "engine/base/event.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class ClientService;
class RpcEventListener;

// A session with the back end: one connection, the services that stand on it and their periodic jobs.
//
//     Closed --connect--> Open --authenticate, handshake, load the services--> Ready
//
// Losing the link or disconnecting closes it and unloads the services. Nothing reconnects by itself.
class OrvexApi {
public:
    OrvexApi(const OrvexApi&) = delete;
    OrvexApi& operator=(const OrvexApi&) = delete;
    virtual ~OrvexApi();

    // Where the back end is: a name and an address, tried in this order, each for 10 s. Set them before
    // signing in.
    std::string Dns = "localhost";
    std::string Ip = "127.0.0.1";
    int Port = 2222;
    // The pause before each pass over the jobs.
    int JobIntervalMilliseconds = 200;

    const std::string& GameId() const { return gameId; }
    // The one connection, kept for the API's whole life; remote services are built on it.
    game::ClientService& ClientService() { return *clientService; }

    // Whether remote calls can be made and the services are loaded. Any thread.
    bool IsConnectedAndReady() const;

    // Connects again and loads the services, with what the last authentication gave. Several at the same time
    // end with the same session.
    Task<> ReconnectAsync();
    // Ends the session, or the attempt to open one. It makes no remote call and doesn't wait for the network.
    virtual void Disconnect();
    // Ends the session as if the link had been lost: whoever listens for that hears of it.
    void DisconnectImmediate();

    // Makes a service. Their order is that of every step of their lives. Before signing in.
    template <class S, class... Args>
    Ref<S> AddService(Args&&... args) {
        Ref<S> service = MakeRef<S>(std::forward<Args>(args)...);
        services.push_back(service);
        return service;
    }
    const std::vector<Ref<Service>>& Services() const { return services; }

    // Runs a job every JobIntervalMilliseconds, on the job thread, while a session is loaded. Adding an equal
    // action again changes nothing.
    void AddJob(Action<> job);

    // To be called from a service's BindEvents and UnbindEvents.
    void AddEventListener(const std::shared_ptr<RpcEventListener>& listener);
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener);

    // Runs blocking work, a remote call mostly, on a worker thread of its own. The services stay until it has
    // ended, so it must not wait for the main thread.
    template <class F>
    Task<std::invoke_result_t<F&>> Async(F work) {
        return Task<std::invoke_result_t<F&>>::Run(
            [running = BeginWork(), work = std::move(work)]() mutable { return work(); });
    }

protected:
    explicit OrvexApi(const std::string& gameId);

    // One attempt to open a session. It is over when the session is ended after the attempt began.
    struct Attempt {
        int endings;
        bool wasReady;
    };
    Attempt BeginAttempt() const;
    // Connects, authenticates, shakes hands and loads the services. Blocks.
    void ConnectAndAuthorize(const Attempt& attempt) { Open(attempt, true); }
    // Opens the session again without authenticating.
    virtual void Reconnect(const Attempt& attempt) { Open(attempt, false); }
    // Gets what the handshake needs.
    virtual void Auth() = 0;
    // Presents the session to the back end.
    virtual void Handshake() = 0;
    // Unloads the services after the link was lost, on the connection's own thread. Whether a session had
    // been ready: while one is being opened, whoever opens it hears of the loss.
    virtual bool OnConnectionFailedEvent();
    // Ends the session, all work and the services, for good.
    void Close();

private:
    struct Session;

    std::shared_ptr<void> BeginWork();
    void Open(const Attempt& attempt, bool authenticate);
    bool IsOver(const Attempt& attempt) const;
    void ThrowIfOver(const Attempt& attempt) const;
    void Connect(const Attempt& attempt);
    void LoadServices();
    // Visits every service, whatever fails, and gives the first failure. The second one needs the lock held.
    std::exception_ptr UnloadServices();
    std::exception_ptr UnloadServices(const Lock<std::mutex>& loading);
    void StartJobs();
    void StopJobs();
    void RunJobs();

    const std::string gameId;
    const std::unique_ptr<game::ClientService> clientService;
    std::vector<Ref<Service>> services;
    const std::unique_ptr<Session> session;
};

}  // namespace game
