#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "backend/rpc/rpc_value.h"
#include "engine/base/task.h"

namespace game {

// A service of the back end, by its wire name. The services are tables of their methods, in
// backend/rpc/remote:
//
//     FriendsRemoteService friends(&api.ClientService());
//     const RelationshipStatus status = friends.SendFriendRequest(friendId);
//
// The back end's own side reads the same tables, without a client.
class RpcService {
public:
    RpcService(const RpcService&) = delete;
    RpcService& operator=(const RpcService&) = delete;

    const char* Name() const { return name; }
    // ArgumentNullException "client" when there is none.
    RpcClient& Client() const {
        if (!client) throw ArgumentNullException("client");
        return *client;
    }

protected:
    RpcService(const char* name, RpcClient* client) : name(name), client(client) {}

private:
    const char* const name;
    RpcClient* const client;
};

// A remote procedure call (RPC): one method of a service, with its wire name and the types of its result and
// parameters in the order in which they travel. RpcValue tells which types there are.
template <class Signature>
class RpcMethod;

template <class Result, class... Params>
class RpcMethod<Result(Params...)> {
public:
    RpcMethod(const RpcService* service, const char* name) : service(service), name(name) {}

    const RpcService& Service() const { return *service; }
    const char* Name() const { return name; }

    // Blocks until the back end has answered; throws as RpcClient::Call does, or when the answer is of
    // another type.
    Result operator()(const Params&... params, const CancellationToken& token = {}) const {
        const BinaryValue result =
            service->Client().Call(service->Name(), name, EncodeRpcValues<Params...>(params...), token);
        if constexpr (!std::is_void_v<Result>) return RpcValue<Result>::Decode(result);
    }

    // The back end's side: runs the method with the parameters that arrived and gives what travels back, null
    // when it has no result. ArgumentException when their number is another.
    template <class Method>
    BinaryValue Answer(const std::vector<BinaryValue>& params, const Method& method) const {
        if (params.size() != sizeof...(Params))
            throw ArgumentException(std::string(name) + " takes other parameters");
        return Answer(params, method, std::index_sequence_for<Params...>());
    }

private:
    template <class Method, size_t... I>
    static BinaryValue Answer(const std::vector<BinaryValue>& params, const Method& method,
                              std::index_sequence<I...>) {
        if constexpr (std::is_void_v<Result>) {
            method(RpcValue<Params>::Decode(params[I])...);
            return BinaryValue::Null();
        } else {
            return RpcValue<Result>::Encode(method(RpcValue<Params>::Decode(params[I])...));
        }
    }

    const RpcService* const service;
    const char* const name;
};

}  // namespace game
