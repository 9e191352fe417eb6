#include "backend/rpc/rpc_error.h"

#include <algorithm>
#include <charconv>

#include "backend/rpc/logger.h"

namespace game {
namespace {

std::string Trim(const std::string& text) {
    const char* const blanks = " \t\r\n\v\f";
    const size_t begin = text.find_first_not_of(blanks);
    if (begin == std::string::npos) return "";
    return text.substr(begin, text.find_last_not_of(blanks) + 1 - begin);
}

void LogUnreadable(const std::string& key, const std::string& value) {
    Logger::Exception(std::make_exception_ptr(FormatException("The error's detail " + key + " can't be read: " + value)));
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
    case code: return std::make_exception_ptr(Name(id, std::move(parameters)));
        GAME_RPC_EXCEPTIONS(GAME_RPC_EXCEPTION_CASE)
        GAME_RPC_EXCEPTION_CASE(9999, PlayerIsBannedRpcException)
#undef GAME_RPC_EXCEPTION_CASE
        default: return std::make_exception_ptr(RpcException(code, id, std::move(parameters)));
    }
}

std::optional<std::string> RpcException::GetStringParameter(const std::string& key) const {
    const auto found = parameters.find(key);
    if (found == parameters.end()) return std::nullopt;
    return found->second;
}

int32_t RpcException::GetIntParameter(const std::string& key) const {
    const std::optional<std::string> value = GetStringParameter(key);
    if (!value) return 0;
    std::string digits = Trim(*value);
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.erase(0, 1);
    int32_t number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error == std::errc() && end == digits.data() + digits.size()) return number;
    LogUnreadable(key, *value);
    return 0;
}

bool RpcException::GetBoolParameter(const std::string& key) const {
    const std::optional<std::string> value = GetStringParameter(key);
    if (!value) return false;
    std::string word = Trim(*value);
    std::transform(word.begin(), word.end(), word.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    if (word != "true" && word != "false") LogUnreadable(key, *value);
    return word == "true";
}

}  // namespace game
