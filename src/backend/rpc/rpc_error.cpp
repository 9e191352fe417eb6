#include "backend/rpc/rpc_error.h"

#include "backend/rpc/logger.h"
#include "engine/text/number_text.h"

namespace game {
namespace {

// 0 or false when there is no such detail, or when it can't be read, which is logged.
template <class T>
T Read(const std::string& key, const std::optional<std::string>& value,
       std::optional<T> (*parse)(std::string_view)) {
    if (!value) return T();
    if (const std::optional<T> read = parse(*value)) return *read;
    Logger::Exception(
        std::make_exception_ptr(FormatException("The error's detail " + key + " can't be read: " + *value)));
    return T();
}

}  // namespace

RpcException::RpcException(int32_t code, int64_t id, Details parameters)
    : Exception("RpcException (Id: " + std::to_string(id) + ", Code: " + std::to_string(code) + ")"),
      code(code),
      id(id),
      parameters(std::move(parameters)) {}

std::exception_ptr RpcException::Make(int64_t id, int32_t code, Details parameters) {
    switch (code) {
#define GAME_RPC_EXCEPTION_CASE(code, Name) \
    case code:                              \
        return std::make_exception_ptr(Name(id, std::move(parameters)));
        GAME_RPC_EXCEPTIONS(GAME_RPC_EXCEPTION_CASE)
        GAME_RPC_EXCEPTION_CASE(9999, PlayerIsBannedRpcException)
#undef GAME_RPC_EXCEPTION_CASE
        default:
            return std::make_exception_ptr(RpcException(code, id, std::move(parameters)));
    }
}

std::optional<std::string> RpcException::GetStringParameter(const std::string& key) const {
    const auto found = parameters.find(key);
    if (found == parameters.end()) return std::nullopt;
    return found->second;
}

int32_t RpcException::GetIntParameter(const std::string& key) const {
    return Read(key, GetStringParameter(key), ParseInt);
}

bool RpcException::GetBoolParameter(const std::string& key) const {
    return Read(key, GetStringParameter(key), ParseBool);
}

}  // namespace game
