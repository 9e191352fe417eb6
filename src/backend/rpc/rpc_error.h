#pragma once

#include <cstdint>
#include <exception>
#include <map>
#include <optional>
#include <string>

#include "engine/base/error.h"

namespace game {

// A call that the back end refused. Each code that the client knows has a class of its own, listed below; any
// other is a plain RpcException.
class RpcException : public Exception {
public:
    using Details = std::map<std::string, std::string>;

    explicit RpcException(int32_t code, int64_t id = 0, Details parameters = {});

    // An exception of the class that the code stands for.
    static std::exception_ptr Make(int64_t id, int32_t code, Details parameters);

    int32_t Code() const { return code; }
    // Tells this failure from others in the server's own log.
    int64_t Id() const { return id; }

    const Details& Parameters() const { return parameters; }
    std::optional<std::string> GetStringParameter(const std::string& key) const;
    // 0 and false when there is no such parameter, or none that can be read (which is logged).
    int32_t GetIntParameter(const std::string& key) const;
    bool GetBoolParameter(const std::string& key) const;

private:
    int32_t code;
    int64_t id;
    Details parameters;
};

// The codes of answers that don't depend on the game.
struct RpcStatus {
    static constexpr int32_t Ok = 200;
    static constexpr int32_t InvalidRequest = 400;
    static constexpr int32_t RpcNotFound = 404;
    static constexpr int32_t InternalError = 500;
    static constexpr int32_t Unauthorized = 401;
};

#define GAME_RPC_EXCEPTIONS(KIND)                           \
    KIND(RpcStatus::InvalidRequest, InvalidRpcRequest)      \
    KIND(RpcStatus::Unauthorized, UnauthorizedException)    \
    KIND(RpcStatus::RpcNotFound, RpcNotFoundException)      \
    KIND(RpcStatus::InternalError, InternalRpcException)    \
    KIND(2000, WrongVersionRpcException)                    \
    KIND(2001, PrivacyRestrictionRpcException)              \
    KIND(2002, NotEnoughPermissionRpcException)             \
    KIND(2003, TicketExpiredRpcException)                   \
    KIND(2007, InvalidApiKeyRpcException)                   \
    KIND(2008, ClanNotFoundRpcException)                    \
    KIND(2009, ClanMemberNotFoundRpcException)              \
    KIND(2010, RequestToJoinClanAlreadySentRpcException)    \
    KIND(2011, PlayerIsAlreadyInClanRpcException)           \
    KIND(2012, ClanIsLeftByLeaderRpcException)              \
    KIND(2013, ClanHasAlreadyFilledRpcException)            \
    KIND(2014, GameDoesntSupportClanLevelsRpcException)     \
    KIND(2015, MaxClanLevelAchievedRpcException)            \
    KIND(2100, UIDAlreadyExistsRpcException)                \
    KIND(2101, AccountNotFoundRpcException)                 \
    KIND(2102, LinkTicketNotFoundRpcException)              \
    KIND(2103, CantUnlinkCurrentAccountRpcException)        \
    KIND(2104, AuthenticationFailedRpcException)            \
    KIND(2105, TooManyAccountsLinkedRpcException)           \
    KIND(2201, GoogleInvalidCodeRpcException)               \
    KIND(2202, GoogleCodeAlreadyRedeemedRpcException)       \
    KIND(2203, GoogleBadRequestRpcException)                \
    KIND(2204, GoogleInternalFailureRpcException)           \
    KIND(2205, GoogleUnknownRpcException)                   \
    KIND(2211, GameCenterApiRpcException)                   \
    KIND(3101, PlayerNotFoundRpcException)                  \
    KIND(3102, BlockedPlayerRpcException)                   \
    KIND(3103, InvalidPlayerSessionRpcException)            \
    KIND(3201, InventoryItemDefinitionNotFoundRpcException) \
    KIND(3202, InventoryItemNotFoundRpcException)           \
    KIND(3301, CurrencyNotFoundRpcException)                \
    KIND(3302, WrongCurrencyRpcException)                   \
    KIND(3303, NotEnoughFundsRpcException)                  \
    KIND(3304, NotEnoughItemsRpcException)                  \
    KIND(3305, WrongRequestRpcException)                    \
    KIND(3306, RequestNotFoundRpcException)                 \
    KIND(3307, WrongRequestPriceRpcException)               \
    KIND(3311, InvalidRequestRpcException)                  \
    KIND(3312, DuplicatePurchaseRpcException)               \
    KIND(3313, CannotBeTradedRpcException)                  \
    KIND(3314, WrongRequestQuantityRpcException)            \
    KIND(3315, DuplicateProcessingSaleRpcException)         \
    KIND(3401, ExchangeRecipeNotFoundRpcException)          \
    KIND(3402, WrongRecipeComponentsRpcException)           \
    KIND(3403, NotEnoughRecipeComponentsRpcException)       \
    KIND(3404, TooManyRecipeComponentsRpcException)         \
    KIND(3405, RecipeExecutionIntervalRpcException)         \
    KIND(4001, InvalidArgumentRpcException)                 \
    KIND(4002, GameNotFoundRpcException)                    \
    KIND(4003, GameSettingNotFoundRpcException)             \
    KIND(5001, LobbyNotFoundRpcException)                   \
    KIND(5002, NotLobbyOwnerRpcException)                   \
    KIND(5003, NotLobbyMemberRpcException)                  \
    KIND(5004, NotInLobbyRpcException)                      \
    KIND(5005, LobbyJoinRestrictedRpcException)             \
    KIND(5006, LobbyIsFullRpcException)                     \
    KIND(5007, IncorrectLobbyParamRpcException)             \
    KIND(5008, TooManyLobbiesMemberRpcException)            \
    KIND(5009, NotInviteOwnerRpcException)                  \
    KIND(5010, GroupNotFoundRpcException)                   \
    KIND(6001, GameServerNotFoundRpcException)              \
    KIND(6007, AdRewardInvalidRecipeRpcException)           \
    KIND(7001, ConstraintViolationRpcException)             \
    KIND(8001, UnconfirmedTransactionRpcException)          \
    KIND(8003, InvalidPayloadRpcException)                  \
    KIND(8004, ThirdPartyServiceUnavailableRpcException)    \
    KIND(9998, StorageFileNotFoundRpcException)

#define GAME_RPC_EXCEPTION_CLASS(code, Name)                   \
    class Name : public RpcException {                         \
    public:                                                    \
        explicit Name(int64_t id = 0, Details parameters = {}) \
            : RpcException(code, id, std::move(parameters)) {} \
    };
GAME_RPC_EXCEPTIONS(GAME_RPC_EXCEPTION_CLASS)
#undef GAME_RPC_EXCEPTION_CLASS

// The player is banned. The one exception with details of its own.
class PlayerIsBannedRpcException : public RpcException {
public:
    explicit PlayerIsBannedRpcException(int64_t id = 0, Details parameters = {})
        : RpcException(9999, id, std::move(parameters)) {}

    std::optional<std::string> GetUntil() const { return GetStringParameter("until"); }
    std::optional<std::string> GetReason() const { return GetStringParameter("reason"); }
    std::optional<std::string> GetBanCode() const { return GetStringParameter("banCode"); }
    std::optional<std::string> GetUid() const { return GetStringParameter("uid"); }
};

}  // namespace game
