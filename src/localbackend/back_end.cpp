#include "localbackend/back_end.h"

#include "backend/rpc/binary_value_message.h"
#include "backend/rpc/rpc_error.h"
#include "backend/schema/message_codec.h"
#include "backend/schema/rpc_message.pb.h"
#include "backend/services/unix_time.h"
#include "engine/base/log.h"
#include "localbackend/limits.h"

namespace game {

namespace {

void ToMessage(const RpcException& error, schema::rpc::Exception& message) {
    message.set_id(error.Id());
    message.set_code(error.Code());
    for (const auto& [key, value] : error.Parameters()) {
        auto* const entry = message.add_params();
        entry->set_key(key);
        entry->set_value(value);
    }
}

}  // namespace

BackEnd::BackEnd(FrameServer& server, Database& data) : server(server), data(data) {}

int64_t BackEnd::Now() {
    return UnixMilliseconds();
}

void BackEnd::OnFrame(FrameServer::ConnectionId from, std::string_view body) {
    // A sign of life, answered with another one.
    if (body.size() < 2) return server.Send(from, body);

    schema::rpc::RpcRequest request;
    schema::rpc::ResponseMessage message;
    schema::rpc::RpcResponse& response = *message.mutable_rpcresponse();
    Session& caller = sessions.try_emplace(from, Session{.connection = from}).first->second;
    try {
        schema::Decode(body, request);
        response.set_id(request.id());
        std::vector<BinaryValue> params;
        for (schema::rpc::BinaryValue& param : *request.mutable_params())
            params.push_back(FromMessage(param));
        ToMessage(Call(caller, request.servicename() + "." + request.methodname(), params),
                  *response.mutable_return_());
    } catch (const RpcException& error) {
        Undo();
        ToMessage(error, *response.mutable_exception());
    }
    server.Send(from, schema::Encode(message));
    size_t late = 0;
    for (const auto& [connection, body] : events) {
        if (connection != from && server.IsBehind(connection)) late += body.size();
    }
    if (late > 0) server.Pause(from, late);
    SendEvents();
}

BinaryValue BackEnd::Call(Session& caller, const std::string& name, const std::vector<BinaryValue>& params) {
    const auto found = methods.find(name);
    if (found == methods.end()) throw RpcNotFoundException();
    const Access access = found->second.access;
    const bool isAllowed = access == Access::Anybody || (access != Access::GameServer && caller.player) ||
                           (access != Access::Player && caller.isGameServer);
    if (!isAllowed) throw UnauthorizedException();
    try {
        Transaction transaction(data);
        BinaryValue answer = found->second.answer(caller, params);
        transaction.Commit();
        return answer;
    } catch (const RpcException&) {
        throw;
    } catch (const FormatException&) {
        throw InvalidRpcRequest();
    } catch (const ArgumentException&) {
        throw InvalidRpcRequest();
    } catch (const NullReferenceException&) {
        throw InvalidRpcRequest();
    } catch (const StorageException& error) {
        Log::Error("BackEnd", name + " failed, " + std::to_string(++failures) + ": " + error.what());
        throw InternalRpcException(failures, {{"noStorage", "true"}});
    } catch (const std::exception& error) {
        Log::Error("BackEnd", name + " failed, " + std::to_string(++failures) + ": " + error.what());
        throw InternalRpcException(failures);
    }
}

void BackEnd::SignIn(Session& session, PlayerId player, const std::string& gameVersion) {
    if (session.player == player) return;
    if (session.player) SignOut(session);
    if (Session* other = Find(player)) {
        SignOut(*other);
        server.Close(other->connection);
    }
    SetKnown(session);
    changedSessions.push_back(session);
    session.player = player;
    session.gameVersion = gameVersion;
    session.since = std::chrono::steady_clock::now();
    if (presenceChanged) presenceChanged(player);
    Log::Write(LogLevel::Debug, "BackEnd", "Player " + std::to_string(player) + " has come");
}

void BackEnd::SignOut(Session& session) {
    const Session ended = std::exchange(session, Session{.connection = session.connection});
    if (!ended.player) return;
    changedSessions.push_back(ended);
    for (const auto& end : sessionEnds) end(ended);
    if (presenceChanged) presenceChanged(ended.player);
    Log::Write(LogLevel::Debug, "BackEnd", "Player " + std::to_string(ended.player) + " has gone");
}

void BackEnd::OnClosed(FrameServer::ConnectionId connection) {
    const auto found = sessions.find(connection);
    if (found == sessions.end()) return;
    try {
        Transaction transaction(data);
        SignOut(found->second);
        transaction.Commit();
        sessions.erase(found);
    } catch (const std::exception& error) {
        // It ends when the player signs in again.
        Undo();
        Log::Error("BackEnd", std::string("The end of a session failed: ") + error.what());
    }
    SendEvents();
}

void BackEnd::LimitPerMinute(const std::string& what, int32_t most) {
    const int64_t now = Now() / (60 * 1000);
    if (std::exchange(minute, now) != now) counts.clear();
    if (++counts[what] > most) throw ConstraintViolationRpcException();
}

BackEnd::Session* BackEnd::Find(PlayerId player) {
    for (auto& [connection, session] : sessions) {
        if (session.player == player) return &session;
    }
    return nullptr;
}

std::vector<BackEnd::Session*> BackEnd::Subscribers(const std::string& topic) {
    std::vector<Session*> all;
    for (auto& [connection, session] : sessions) {
        if (session.topics.contains(topic)) all.push_back(&session);
    }
    return all;
}

void BackEnd::Push(const std::vector<Session*>& to, std::string_view listener, const char* event,
                   std::vector<BinaryValue> params) {
    schema::rpc::ResponseMessage message;
    schema::rpc::EventResponse& response = *message.mutable_eventresponse();
    response.set_listenername(std::string(listener));
    response.set_eventname(event);
    for (BinaryValue& param : params) ToMessage(std::move(param), *response.add_params());
    const std::string body = schema::Encode(message);
    if (body.size() > maxEventBytes) throw ConstraintViolationRpcException();
    for (const Session* session : to) events.emplace_back(session->connection, body);
}

void BackEnd::SendEvents() {
    for (const auto& [connection, body] : events) server.Send(connection, body);
    events.clear();
    changedSessions.clear();
}

void BackEnd::Undo() {
    events.clear();
    // Backwards, since one may have changed twice.
    while (!changedSessions.empty()) {
        Session& was = changedSessions.back();
        sessions[was.connection] = std::move(was);
        changedSessions.pop_back();
    }
}

}  // namespace game
