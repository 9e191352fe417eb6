#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "backend/services/friends/orvex_friend.h"
#include "engine/base/guarded.h"

namespace game {

// Who finds a lobby and may join it without an invite.
enum class OrvexLobbyType : int32_t { Private = 0, FriendsOnly = 1, Public = 2, Invisible = 3 };
ENUM_NAMES(OrvexLobbyType, {"Private", OrvexLobbyType::Private}, {"FriendsOnly", OrvexLobbyType::FriendsOnly},
           {"Public", OrvexLobbyType::Public}, {"Invisible", OrvexLobbyType::Invisible});

// As what somebody is in a lobby, or invited to it.
enum class LobbyPlayerType : int32_t { Member = 0, Spectator = 1 };
ENUM_NAMES(LobbyPlayerType, {"Member", LobbyPlayerType::Member}, {"Spectator", LobbyPlayerType::Spectator});

struct OrvexGameServer {
    std::string Id;
    std::string IP;
    int32_t Port = 0;
};

// A party: players who are together before and after matches. The one that the signed-in player is in changes
// as the back end tells of it, on its event thread; each field can be read at any time. A list that was read
// stays as it is.
class OrvexLobby {
public:
    using LobbyType = OrvexLobbyType;
    using Players = std::vector<std::shared_ptr<OrvexFriend>>;

    std::string Id;
    // One of the members.
    Guarded<std::shared_ptr<OrvexFriend>> LobbyOwner;
    Guarded<std::string> Name;
    std::atomic<LobbyType> Type{LobbyType::Private};
    // Whether others may come in.
    std::atomic<bool> Joinable{false};
    std::atomic<int32_t> MaxMembers{0};
    std::atomic<int32_t> MaxSpectators{0};
    // What the members share; the keys are theirs.
    Guarded<std::map<std::string, std::string>> Data;
    // The players in the order in which they came.
    Guarded<Players> LobbyMembers;
    Guarded<Players> LobbySpectators;
    // Who is invited and hasn't answered.
    Guarded<Players> LobbyMemberInvites;
    Guarded<Players> LobbySpectatorInvites;
    // None until they are set.
    Guarded<std::shared_ptr<const OrvexGameServer>> GameServer;
    Guarded<std::shared_ptr<const OrvexPhotonGame>> PhotonGame;

    std::string LobbyOwnerId() const { return LobbyOwner.Get()->Id; }
    // KeyNotFoundException when no member has this id; the owner stays then.
    void SetLobbyOwnerId(const std::string& id) { LobbyOwner = GetLobbyMember(id); }

    // Everybody is known by their id.
    bool IsLobbyMember(const std::string& id) const { return Find(LobbyMembers, id) != nullptr; }
    bool IsLobbySpectator(const std::string& id) const { return Find(LobbySpectators, id) != nullptr; }
    bool IsMemberInvited(const std::string& id) const { return Find(LobbyMemberInvites, id) != nullptr; }
    bool IsSpectatorInvited(const std::string& id) const {
        return Find(LobbySpectatorInvites, id) != nullptr;
    }

    // KeyNotFoundException when they aren't there.
    std::shared_ptr<OrvexFriend> GetLobbyMember(const std::string& id) const { return Get(LobbyMembers, id); }
    std::shared_ptr<OrvexFriend> GetLobbySpectator(const std::string& id) const {
        return Get(LobbySpectators, id);
    }
    std::shared_ptr<OrvexFriend> GetLobbyMemberInvite(const std::string& id) const {
        return Get(LobbyMemberInvites, id);
    }
    std::shared_ptr<OrvexFriend> GetLobbySpectatorInvite(const std::string& id) const {
        return Get(LobbySpectatorInvites, id);
    }
    // The member, else the spectator, else none.
    std::shared_ptr<OrvexFriend> GetLobbyAny(const std::string& id) const;
    std::shared_ptr<OrvexFriend> GetLobbyAnyInvite(const std::string& id) const;

    // For the matchmaking service. One who is there already isn't added; one who isn't there is no error.
    void AddLobbyMember(const std::shared_ptr<OrvexFriend>& player) { Add(LobbyMembers, player); }
    void AddLobbySpectator(const std::shared_ptr<OrvexFriend>& player) { Add(LobbySpectators, player); }
    void AddLobbyMemberInvite(const std::shared_ptr<OrvexFriend>& player) { Add(LobbyMemberInvites, player); }
    void AddLobbySpectatorInvite(const std::shared_ptr<OrvexFriend>& player) {
        Add(LobbySpectatorInvites, player);
    }
    void RemoveLobbyMember(const std::string& id) { Remove(LobbyMembers, id); }
    void RemoveLobbySpectator(const std::string& id) { Remove(LobbySpectators, id); }
    void RemoveLobbyMemberInvite(const std::string& id) { Remove(LobbyMemberInvites, id); }
    void RemoveLobbySpectatorInvite(const std::string& id) { Remove(LobbySpectatorInvites, id); }
    void RemoveLobbyAny(const std::string& id);
    void RemoveLobbyAnyInvite(const std::string& id);

private:
    static std::shared_ptr<OrvexFriend> Find(const Players& players, const std::string& id);
    static std::shared_ptr<OrvexFriend> Get(const Players& players, const std::string& id);
    static void Add(Guarded<Players>& players, const std::shared_ptr<OrvexFriend>& player);
    static void Remove(Guarded<Players>& players, const std::string& id);
};

struct OrvexLobbyInvite {
    std::string LobbyId;
    // Who has sent it, or who is invited when the signed-in player has sent it.
    std::shared_ptr<OrvexFriend> Friend;
    LobbyPlayerType PlayerType = LobbyPlayerType::Member;
    // Milliseconds since 1970-01-01 UTC.
    int64_t Timestamp = 0;
};

struct OrvexLobbyMessage {
    std::string SenderId;
    std::string Message;
    // Local milliseconds since the beginning of year 1.
    int64_t Date = 0;
};

enum class OrvexComparison : int32_t {
    EqualToOrLessThan,
    LessThan,
    Equal,
    GreaterThan,
    EqualToOrGreaterThan,
    NotEqual
};
ENUM_NAMES(OrvexComparison, {"EqualToOrLessThan", OrvexComparison::EqualToOrLessThan},
           {"LessThan", OrvexComparison::LessThan}, {"Equal", OrvexComparison::Equal},
           {"GreaterThan", OrvexComparison::GreaterThan},
           {"EqualToOrGreaterThan", OrvexComparison::EqualToOrGreaterThan},
           {"NotEqual", OrvexComparison::NotEqual});

// One condition of a search for lobbies, on what they have under this name in their data.
struct OrvexFilter {
    using Comparison = OrvexComparison;

    std::string Name;
    int32_t IntValue = 0;
    float FloatValue = 0;
    std::string StringValue;
    Comparison Compare = Comparison::EqualToOrLessThan;
};

}  // namespace game
