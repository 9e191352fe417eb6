#include "matchdata/next_level_vote_rpc_helper.h"

#include <algorithm>

#include "matchdata/next_level_vote_keys.h"

namespace game {

void NextLevelVoteRpcHelper::Initialize() {
    ScenePhotonBehavior::Initialize();
    voteInProgress = true;
    stopVotingSent = false;
    localVoteSent = false;
}

void NextLevelVoteRpcHelper::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    votes.clear();
}

const std::string* NextLevelVoteRpcHelper::FindVote(const RoomPlayer& player) const {
    const auto found = std::ranges::find(votes, player, &Vote::first);
    return found == votes.end() ? nullptr : &found->second;
}

void NextLevelVoteRpcHelper::VoteNextLevel(const std::string& levelName) {
    if (localVoteSent || FindVote(RoomClient::Current().LocalPlayer())) return;
    localVoteSent = true;
    CallAll(&NextLevelVoteRpcHelper::VoteNextLevelViaServer, levelName);
}

void NextLevelVoteRpcHelper::StopVoting() {
    if (std::exchange(stopVotingSent, true)) return;
    CallAll(&NextLevelVoteRpcHelper::StopVotingViaServer);
}

const RoomCalls& NextLevelVoteRpcHelper::Calls() const {
    static const RoomCalls calls{
        {"VoteNextLevelViaServer", &NextLevelVoteRpcHelper::VoteNextLevelViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
        {"StopVotingViaServer", &NextLevelVoteRpcHelper::StopVotingViaServer, RoomSender::Master,
         RoomCalls::Buffered},
    };
    return calls;
}

void NextLevelVoteRpcHelper::VoteNextLevelViaServer(const std::string& levelName,
                                                    const RoomMessageInfo& info) {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (!voteInProgress || !info.sender || !room || !NextLevelVoteKeys::IsVoteLevel(*room, levelName)) return;
    const auto found = std::ranges::find(votes, info.sender, &Vote::first);
    if (found == votes.end()) {
        votes.emplace_back(info.sender, levelName);
    } else {
        found->second = levelName;
    }
    OnVoteHandler(info.sender, levelName);
}

std::vector<std::string> NextLevelVoteRpcHelper::CountedVotes() const {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    std::vector<std::string> levels;
    for (const auto& [player, level] : votes) {
        if (std::ranges::find(players, player) != players.end()) levels.push_back(level);
    }
    return levels;
}

int NextLevelVoteRpcHelper::GetVotesCount(const std::string& levelName) const {
    return int(std::ranges::count(CountedVotes(), levelName));
}

bool NextLevelVoteRpcHelper::IsLocalPlayerVoted(const std::string& levelName) const {
    const std::string* vote = FindVote(RoomClient::Current().LocalPlayer());
    return vote && *vote == levelName;
}

std::vector<std::string> NextLevelVoteRpcHelper::GetWinnerLevels() const {
    std::vector<std::string> winners;
    int most = 0;
    for (const std::string& level : CountedVotes()) {
        const int count = GetVotesCount(level);
        if (count > most) winners.clear();
        most = std::max(most, count);
        if (count == most && std::ranges::find(winners, level) == winners.end()) winners.push_back(level);
    }
    return winners;
}

}  // namespace game
