#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "backend/rpc/service.h"
#include "engine/base/event.h"
#include "engine/base/task.h"

namespace game {

class ClientService;
class RpcEventListener;

// A session with the back end: one connection, the services that stand on it and their periodic jobs.
//
//     Closed --connect--> Open --authenticate, handshake, load the services--> Ready
//
// Losing the link or disconnecting closes it again and unloads the services. Nothing reconnects by itself.
class OrvexApi {
public:
    OrvexApi(const OrvexApi&) = delete;
    OrvexApi& operator=(const OrvexApi&) = delete;
    virtual ~OrvexApi();

    // Where the back end is: tried in this order, each for 10 s at most. Set them before the first sign-in.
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

    // Connects again and loads the services, with what the last authentication gave.
    Task<> ReconnectAsync();
    // Ends the session without a remote call. Blocks for as long as its threads need to notice, not for the network.
    virtual void Disconnect();
    // The same, but as if the link had been lost: listeners of a lost connection hear of it.
    void DisconnectImmediate();

    // Makes a service. Their order is the order of every step of their lives. Before the first sign-in.
    template <class S, class... Args>
    Ref<S> AddService(Args&&... args) {
        Ref<S> service = MakeRef<S>(std::forward<Args>(args)...);
        services.push_back(service);
        return service;
    }
    const std::vector<Ref<Service>>& Services() const { return services; }

    // Runs this every JobIntervalMilliseconds, on the job thread, while a session is loaded. Adding an equal action
    // again changes nothing. Before the first sign-in.
    void AddJob(Action<> job);

    // From a service's BindEvents and UnbindEvents.
    void AddEventListener(const std::shared_ptr<RpcEventListener>& listener);
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener);

    // Runs blocking work, a remote call mostly, on a worker thread of its own. The API and its services stay until
    // the work has ended.
    template <class F>
    Task<std::invoke_result_t<F&>> Async(F work) {
        return Task<std::invoke_result_t<F&>>::Run([this, running = BeginWork(), work = std::move(work)]() mutable { return work(); });
    }

protected:
    explicit OrvexApi(const std::string& gameId);

    // Connect, Auth, Handshake, then the services. Blocks.
    void ConnectAndAuthorize();
    // The same without Auth.
    virtual void Reconnect();
    // Gets what the handshake needs.
    virtual void Auth() = 0;
    // Presents the session to the back end.
    virtual void Handshake() = 0;
    // The link was lost: unloads the services. On the connection's own thread.
    virtual void OnConnectionFailedEvent();
    // The last steps of the API: ends everything that runs, then the services.
    void Close();

private:
    struct Session;

    std::shared_ptr<void> BeginWork();

    const std::string gameId;
    std::unique_ptr<game::ClientService> clientService;
    std::vector<Ref<Service>> services;
    std::unique_ptr<Session> session;
};

}  // namespace game
