#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "backend/rpc/remote_event.h"
#include "backend/rpc/rpc_service.h"
#include "localbackend/database.h"
#include "localbackend/frame_server.h"

namespace game {

// Players are numbers here, and their digits on the wire.
using PlayerId = int64_t;

// The server's side of remote procedure calls: which method does what, who is connected, and what is pushed
// to whom. The services are tables of their methods, one file to a subject (services.h):
//
//     const auto erase = [&data](PlayerId player, const std::string& name) {
//         data.Run("DELETE FROM file WHERE player = ? AND name = ?", player, name);
//     };
//     backEnd.ForPlayers(&StorageRemoteService::DeleteFile, erase);
//
// Each call is a transaction. Its answer and the events that it pushes leave when all is committed; an
// exception undoes everything. An RpcException travels to the caller, any other is logged.
class BackEnd : public FrameServer::Listener {
public:
    // A connection, and whom it has proven to be.
    struct Session {
        FrameServer::ConnectionId connection = 0;
        PlayerId player = 0;
        bool isGameServer = false;
        std::string gameVersion = {};
        // When the player came. A computer may get its date only after they have.
        std::chrono::steady_clock::time_point since = {};
        // Whether the player has put the game aside.
        bool isAway = false;
        std::set<std::string> topics = {};
    };

    BackEnd(FrameServer& server, Database& data);

    Database& Data() { return data; }
    // Milliseconds since 1970-01-01 00:00 UTC.
    static int64_t Now();

    // Adds a method that anybody may call, before signing in as well.
    template <class Remote, class Signature, class Method>
    void ForAnybody(RpcMethod<Signature> Remote::* method, Method does) {
        Add(method, Access::Anybody, does);
    }
    // Adds a method for players and game servers. Its first parameter is the Session&, as with ForAnybody.
    template <class Remote, class Signature, class Method>
    void ForSignedIn(RpcMethod<Signature> Remote::* method, Method does) {
        Add(method, Access::SignedIn, does);
    }
    // Adds a method for players. Its first parameter is the player's id.
    template <class Remote, class Signature, class Method>
    void ForPlayers(RpcMethod<Signature> Remote::* method, Method does) {
        Add(method, Access::Player,
            [does](Session& caller, const auto&... params) { return does(caller.player, params...); });
    }
    template <class Remote, class Signature, class Method>
    void ForGameServers(RpcMethod<Signature> Remote::* method, Method does) {
        Add(method, Access::GameServer, [does](Session&, const auto&... params) { return does(params...); });
    }

    // Sends an event to a player. Nothing happens when they aren't connected.
    template <class Listener, class... Params>
    void Push(PlayerId to, RemoteEvent<void(Params...)> Listener::* event,
              const std::type_identity_t<Params>&... params) {
        if (Session* session = Find(to)) Push({session}, event, params...);
    }
    // Sends an event to all who have subscribed to the topic.
    template <class Listener, class... Params>
    void PushToTopic(const std::string& topic, RemoteEvent<void(Params...)> Listener::* event,
                     const std::type_identity_t<Params>&... params) {
        Push(Subscribers(topic), event, params...);
    }

    // Makes the session this player's from now on. One that they have elsewhere ends.
    void SignIn(Session& session, PlayerId player, const std::string& gameVersion);
    // Keeps a session from being cut off after some seconds, as strangers are.
    void SetKnown(const Session& session) { server.SetKnown(session.connection); }
    void SignOut(Session& session);
    // The player's session; null when they aren't connected.
    Session* Find(PlayerId player);
    // This computer's address as the session's client knows it.
    std::string AddressFor(const Session& session) const { return server.LocalAddress(session.connection); }

    // The numeric address of the session's client.
    const std::string& RemoteAddress(const Session& session) const {
        return server.RemoteAddress(session.connection);
    }
    // Counts what somebody does; ConstraintViolationRpcException when it is too much for one minute.
    void LimitPerMinute(const std::string& what, int32_t most);

    // Called in the transaction in which a player has come, gone or changed their status.
    std::function<void(PlayerId)> presenceChanged;
    // Called in the transaction in which a player's session ends, before presenceChanged.
    std::vector<std::function<void(const Session&)>> sessionEnds;
    // Called in the transaction in which a player signs in for the first time.
    std::vector<std::function<void(PlayerId)>> newcomers;

    void OnFrame(FrameServer::ConnectionId from, std::string_view body) override;
    void OnClosed(FrameServer::ConnectionId connection) override;

private:
    enum class Access { Anybody, SignedIn, Player, GameServer };
    struct Method {
        Access access;
        std::function<BinaryValue(Session& caller, const std::vector<BinaryValue>& params)> answer;
    };

    template <class Remote, class Signature, class Does>
    void Add(RpcMethod<Signature> Remote::* method, Access access, Does does) {
        const auto table = std::make_shared<Remote>(nullptr);
        const std::string name = std::string(table->Name()) + "." + (table.get()->*method).Name();
        methods[name] = {access,
                         [table, method, does](Session& caller, const std::vector<BinaryValue>& params) {
                             return (table.get()->*method).Answer(params, [&](const auto&... values) {
                                 return does(caller, values...);
                             });
                         }};
    }
    template <class Listener, class... Params>
    void Push(const std::vector<Session*>& to, RemoteEvent<void(Params...)> Listener::* event,
              const Params&... params) {
        const Listener table;
        if (!to.empty())
            Push(to, table.ListenerName(), (table.*event).Name(), (table.*event).Encode(params...));
    }
    void Push(const std::vector<Session*>& to, std::string_view listener, const char* event,
              std::vector<BinaryValue> params);
    std::vector<Session*> Subscribers(const std::string& topic);

    BinaryValue Call(Session& caller, const std::string& method, const std::vector<BinaryValue>& params);
    void SendEvents();
    // Takes back what a failed transaction has done outside of the database: no event leaves, and everybody is
    // signed in as before.
    void Undo();

    FrameServer& server;
    Database& data;
    std::map<std::string, Method> methods;
    std::map<FrameServer::ConnectionId, Session> sessions;
    // What the transaction pushes, and the sessions that it has changed, as they were.
    std::vector<std::pair<FrameServer::ConnectionId, std::string>> events;
    std::vector<Session> changedSessions;
    int64_t failures = 0;
    // What has been done in this minute, and how often.
    int64_t minute = 0;
    std::map<std::string, int32_t> counts;
};

}  // namespace game
